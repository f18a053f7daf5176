export { SearchScreen as default } from '#/features/markets/SearchScreen'
