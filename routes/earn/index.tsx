export { EarnStakingScreen as default } from '#/features/earn/products/EarnStakingScreen'
