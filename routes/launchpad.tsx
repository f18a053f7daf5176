export { LaunchpadScreen as default } from '#/features/launches/launchpad/LaunchpadScreen'
