export { PaymentPasswordScreen as default } from '#/features/account/passwords/PaymentPasswordScreen'
