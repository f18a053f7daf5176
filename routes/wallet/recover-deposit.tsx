export { RecoverDepositScreen as default } from '#/features/wallet/recover/RecoverDepositScreen'
