export { ForexAccountScreen as default } from '#/features/forex/account/ForexAccountScreen'
