export { MarketsScreen as default } from '#/features/markets/list/MarketsScreen'
