export { LanguageScreen as default } from '#/features/account/appearance/LanguageScreen'
