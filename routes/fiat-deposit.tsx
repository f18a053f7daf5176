export { FiatDepositScreen as default } from '#/features/wallet/fiat/buy/FiatDepositScreen'
