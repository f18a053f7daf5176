export { MarketsScreen as default } from '#/features/markets/MarketsScreen'
