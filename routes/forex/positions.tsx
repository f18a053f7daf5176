export { ForexPositionsScreen as default } from '#/features/forex/positions/ForexPositionsScreen'
