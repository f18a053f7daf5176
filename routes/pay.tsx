export { PayScreen as default } from '#/features/wallet/pay/PayScreen'
