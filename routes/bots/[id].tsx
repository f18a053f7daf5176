export { BotMonitorScreen as default } from '#/features/bots/monitor/BotMonitorScreen'
