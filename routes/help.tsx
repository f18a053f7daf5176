export { HelpScreen as default } from '#/features/support/HelpScreen'
