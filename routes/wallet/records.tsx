export { RecordsScreen as default } from '#/features/wallet/records/RecordsScreen'
