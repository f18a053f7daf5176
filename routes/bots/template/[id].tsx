export { BotTemplateDetailScreen as default } from '#/features/bots/marketplace/BotTemplateDetailScreen'
