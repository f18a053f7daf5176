export { ConnectedAccountsScreen as default } from '#/features/account/linked/ConnectedAccountsScreen'
