export { BotsMarketplaceScreen as default } from '#/features/bots/marketplace/BotsMarketplaceScreen'
