export { EarnHistoryScreen as default } from '#/features/earn/history/EarnHistoryScreen'
