export { StocksScreen as default } from '#/features/stocks/StocksScreen'
