export { MerchantDashboardScreen as default } from '#/features/p2p/merchant/MerchantDashboardScreen'
