export { EarnMiningScreen as default } from '#/features/earn/products/EarnMiningScreen'
