export { CopyTradingDeskScreen as default } from '#/features/copy-trading/desk/CopyTradingDeskScreen'
