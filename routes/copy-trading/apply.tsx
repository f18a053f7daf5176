export { ApplyTraderScreen as default } from '#/features/copy-trading/apply/ApplyTraderScreen'
