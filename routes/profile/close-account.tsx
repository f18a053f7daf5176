export { CloseAccountScreen as default } from '#/features/account/close-account/CloseAccountScreen'
