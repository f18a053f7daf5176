export { EarnInvestmentsScreen as default } from '#/features/earn/investments/EarnInvestmentsScreen'
