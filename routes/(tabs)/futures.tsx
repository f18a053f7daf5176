export { FuturesScreen as default } from '#/features/futures/FuturesScreen'
