export { AddressBookScreen as default } from '#/features/account/addresses/AddressBookScreen'
