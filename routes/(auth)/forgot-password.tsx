export { ForgotPasswordScreen as default } from '#/features/sign-in/ForgotPasswordScreen'
