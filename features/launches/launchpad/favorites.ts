import { openFavorites } from '#/core/session/watchlist'

/** Launch projects that the user has starred, by their numbers. */
export const useIeoFavorites = openFavorites('norvanta.ieoFavorites')
