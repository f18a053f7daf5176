export { FiatWithdrawScreen as default } from '#/features/wallet/fiat/sell/FiatWithdrawScreen'
