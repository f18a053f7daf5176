/**
 * Coin-margined contracts ("BTCUSD") have no market of their own in the app: book, chart and mark price are those of
 * the coin against USDT.
 */
export const streamSymbol = (pair: string): string =>
  pair.includes('/') ? pair : `${pair.replace(/USD$/, '')}/USDT`

/** What all contracts on one coin have in common: BTC/USDT, BTCUSDT and BTCUSD are BTC. */
export const pairKey = (label: string): string =>
  label
    .toUpperCase()
    .replace('/', '')
    .replace(/USDT?$/, '')

/** The coin, or the whole name of a coin-margined contract: what stands behind amounts of USDT-margined ones. */
export const baseOf = (pair: string): string => pair.split('/')[0]!
export const quoteOf = (pair: string): string => pair.split('/')[1] ?? 'USDT'
