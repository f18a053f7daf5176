export { BotsHubScreen as default } from '#/features/bots/hub/BotsHubScreen'
