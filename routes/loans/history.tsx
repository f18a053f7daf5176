export { LoanHistoryScreen as default } from '#/features/loans/history/LoanHistoryScreen'
