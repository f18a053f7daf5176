export { VerifyReservesScreen as default } from '#/features/reserves/VerifyReservesScreen'
