export { TransferScreen as default } from '#/features/wallet/TransferScreen'
