export { DashboardScreen as default } from '#/features/account/dashboard/DashboardScreen'
