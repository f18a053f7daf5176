export { ForexTerminalScreen as default } from '#/features/forex/terminal/ForexTerminalScreen'
