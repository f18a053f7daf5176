export { ForgotPasswordScreen as default } from '#/features/sign-in/reset/ForgotPasswordScreen'
