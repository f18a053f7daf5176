export { RecordsScreen as default } from '#/features/wallet/RecordsScreen'
