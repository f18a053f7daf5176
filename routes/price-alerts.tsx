export { PriceAlertsScreen as default } from '#/features/markets/alerts/PriceAlertsScreen'
