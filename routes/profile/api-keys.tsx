export { ApiKeysScreen as default } from '#/features/account/keys/ApiKeysScreen'
