export { DualScreen as default } from '#/features/earn/dual/DualScreen'
