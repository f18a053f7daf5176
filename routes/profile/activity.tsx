export { ActivityScreen as default } from '#/features/account/devices/ActivityScreen'
