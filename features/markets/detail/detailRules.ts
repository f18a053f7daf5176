import { isTicker } from '#/core/format/text'

const quotes = ['USDT', 'USDC', 'BUSD', 'BTC', 'ETH', 'BNB']

/** A link may name a pair with or without its slash. */
export function normalizeSymbol(parameter: unknown): string {
  if (!isTicker(parameter)) return 'BTC/USDT'
  if (parameter.includes('/')) return parameter
  const name = parameter.toUpperCase()
  const quote = quotes.find((one) => name.endsWith(one) && name.length > one.length)
  return quote ? `${name.slice(0, -quote.length)}/${quote}` : name
}
