export { MarketDetailScreen as default } from '#/features/markets/detail/MarketDetailScreen'
