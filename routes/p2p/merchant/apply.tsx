export { MerchantApplyScreen as default } from '#/features/p2p/merchant/MerchantApplyScreen'
