import { openFavorites } from '#/core/session/watchlist'

/** The ids of the launchpad projects that the user has starred. */
export const useIeoFavorites = openFavorites('norvanta.ieoFavorites')
