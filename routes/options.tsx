export { OptionsScreen as default } from '#/features/options/coins/OptionsScreen'
