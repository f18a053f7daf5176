export { RewardShopScreen as default } from '#/features/rewards/shop/RewardShopScreen'
