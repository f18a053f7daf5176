export { HomeScreen as default } from '#/features/markets/home/HomeScreen'
