import { plain, readOptional } from '#/core/format/amount'
import type { FuturesPosition } from '#/features/futures/rules/positions'

/** Take-profit and stop-loss as they stand in the sheet; "" is none. */
export interface Levels {
  takeProfit: string
  stopLoss: string
}

/** What the sheet begins with: the first level of each kind, whichever leg has it. */
export function currentLevels({ tpSlLegs }: FuturesPosition): Levels {
  const first = (levels: (number | undefined)[]) => levels.find((level) => level !== undefined && level > 0)
  const text = (level: number | undefined) => (level === undefined ? '' : plain(level))
  return {
    takeProfit: text(first(tpSlLegs.map((leg) => leg.tp))),
    stopLoss: text(first(tpSlLegs.map((leg) => leg.sl))),
  }
}

/** A typed level as it is sent: "0" clears it. Undefined when it is no price. */
export function levelToSend(typed: string): string | undefined {
  const price = readOptional(typed)
  return price === '' ? '0' : price
}
