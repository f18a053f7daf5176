export { TwoFaScreen as default } from '#/features/account/two-factor/TwoFaScreen'
