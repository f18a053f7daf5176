export { CompetitionsScreen as default } from '#/features/competitions/CompetitionsScreen'
