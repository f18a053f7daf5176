export { WalletScreen as default } from '#/features/wallet/overview/WalletScreen'
