export { MoreScreen as default } from '#/features/support/MoreScreen'
