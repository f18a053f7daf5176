export { RecoverDepositScreen as default } from '#/features/wallet/RecoverDepositScreen'
