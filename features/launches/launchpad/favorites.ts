import { openFavorites } from '#/core/session/watchlist'

/** Launch projects that somebody has starred, by their numbers. */
export const useIeoFavorites = openFavorites('norvanta.ieoFavorites')
