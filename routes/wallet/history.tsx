export { WalletHistoryScreen as default } from '#/features/wallet/history/HistoryScreen'
