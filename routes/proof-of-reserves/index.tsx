export { ProofOfReservesScreen as default } from '#/features/reserves/ProofOfReservesScreen'
