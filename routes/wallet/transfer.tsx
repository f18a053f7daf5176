export { TransferScreen as default } from '#/features/wallet/transfer/TransferScreen'
