export { SubAccountsScreen as default } from '#/features/account/sub-accounts/SubAccountsScreen'
