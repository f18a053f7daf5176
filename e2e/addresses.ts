import { globSync } from 'node:fs'

const routes = globSync('routes/**/*.tsx').filter((file) => !/_layout|\+not-found|[\\/]dev[\\/]/.test(file))
const toAddress = (file: string) =>
  file
    .slice('routes'.length, -'.tsx'.length)
    .replaceAll('\\', '/')
    .replace(/\/index$/, '') || '/'

/** Every address for people, as its file names it. */
export const addresses = routes.map(toAddress)

/** What stands for the names in brackets, so that there is something to see. */
const examples: Record<string, string> = { '/copy-trading/trader/[id]': '/copy-trading/trader/LT501' }

/** The same, as a link would name them. */
export const screens = routes
  .map(toAddress)
  .map((route) => examples[route] ?? route.replace('[symbol]', 'BTCUSDT').replace(/^\/\(\w+\)/, ''))
  .map((address) => address || '/')
  .toSorted()
