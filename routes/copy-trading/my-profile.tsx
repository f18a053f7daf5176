export { MyTraderProfileScreen as default } from '#/features/copy-trading/profile/MyTraderProfileScreen'
