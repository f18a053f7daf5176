export { DustScreen as default } from '#/features/wallet/dust/DustScreen'
