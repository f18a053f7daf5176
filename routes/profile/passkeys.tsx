export { PasskeysScreen as default } from '#/features/account/passkeys/PasskeysScreen'
