/** The market behind book, chart and estimates: for a coin-margined contract ("BTCUSD") its coin against USDT. */
export const streamSymbol = (pair: string): string =>
  pair.includes('/') ? pair : `${pair.replace(/USD$/, '')}/USDT`

/** What all contracts on one coin have in common: BTC/USDT, BTCUSDT and BTCUSD are BTC. */
export const pairKey = (label: string): string =>
  label
    .toUpperCase()
    .replace('/', '')
    .replace(/USDT?$/, '')

/** The coin of "BTC/USDT"; for a coin-margined contract its whole name. */
export const baseOf = (pair: string): string => pair.split('/')[0]!
export const quoteOf = (pair: string): string => pair.split('/')[1] ?? 'USDT'
