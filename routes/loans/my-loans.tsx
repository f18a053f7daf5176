export { MyLoansScreen as default } from '#/features/loans/my-loans/MyLoansScreen'
