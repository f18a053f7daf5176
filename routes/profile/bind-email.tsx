export { BindEmailScreen as default } from '#/features/account/contacts/BindEmailScreen'
