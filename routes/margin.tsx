export { MarginScreen as default } from '#/features/margin/MarginScreen'
