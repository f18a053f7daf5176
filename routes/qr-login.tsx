export { QrLoginScreen as default } from '#/features/account/web-login/QrLoginScreen'
