export { TradeScreen as default } from '#/features/spot/TradeScreen'
