export { PhoneScreen as default } from '#/features/account/contacts/PhoneScreen'
