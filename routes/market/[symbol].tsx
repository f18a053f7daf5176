export { MarketDetailScreen as default } from '#/features/markets/MarketDetailScreen'
