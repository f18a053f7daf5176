export { BotCreateScreen as default } from '#/features/bots/create/BotCreateScreen'
