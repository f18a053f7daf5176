export { LoansBorrowScreen as default } from '#/features/loans/borrow/LoansBorrowScreen'
