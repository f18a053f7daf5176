export { TraderProfileScreen as default } from '#/features/copy-trading/trader/TraderProfileScreen'
