import { plain, readAmount } from '#/core/format/amount'
import type { FuturesPosition } from '#/features/futures/rules/positions'

const quotes = ['USDT', 'USDC', 'BUSD', 'BTC', 'ETH', 'BNB']

/** A link may name a pair with or without its slash. */
export function normalizeSymbol(parameter: unknown): string {
  if (typeof parameter !== 'string' || parameter === '') return 'BTC/USDT'
  if (parameter.includes('/')) return parameter
  const name = parameter.toUpperCase()
  const quote = quotes.find((one) => name.endsWith(one) && name.length > one.length)
  return quote ? `${name.slice(0, -quote.length)}/${quote}` : name
}

/** What the sheet begins with: the first level of each kind, whichever leg has it. */
export function currentLevels({ tpSlLegs }: FuturesPosition): { takeProfit: string; stopLoss: string } {
  const first = (levels: (number | undefined)[]) => levels.find((level) => level !== undefined && level > 0)
  const text = (level: number | undefined) => (level === undefined ? '' : plain(level))
  return {
    takeProfit: text(first(tpSlLegs.map((leg) => leg.tp))),
    stopLoss: text(first(tpSlLegs.map((leg) => leg.sl))),
  }
}

/** A typed level as it is sent: "0" clears it. Undefined when it is no price. */
export function levelToSend(typed: string): string | undefined {
  if (typed.trim() === '') return '0'
  const price = readAmount(typed)
  return price?.gt(0) ? plain(price) : undefined
}
