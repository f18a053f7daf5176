export { PriceAlertsScreen as default } from '#/features/markets/PriceAlertsScreen'
