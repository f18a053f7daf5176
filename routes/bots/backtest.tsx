export { BotBacktestScreen as default } from '#/features/bots/backtest/BotBacktestScreen'
