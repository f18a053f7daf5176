export { LaunchpoolScreen as default } from '#/features/launches/launchpool/LaunchpoolScreen'
