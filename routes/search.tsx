export { SearchScreen as default } from '#/features/markets/search/SearchScreen'
