import { plain, readOptional } from '#/core/format/amount'
import { roundSize, type FuturesPosition } from '#/features/futures/rules/positions'

/** Take-profit and stop-loss, as they stand in the sheet or are sent. */
export type Levels = Record<'tp' | 'sl', string>

/** The orders that a position came from can have different levels. The sheet shows the first one of each kind. */
const shownLevel = ({ tpSlLegs }: FuturesPosition, kind: keyof Levels) =>
  tpSlLegs.find((leg) => (leg[kind] ?? 0) > 0)?.[kind]

const textOf = (level: number | undefined, none: string) => (level ? plain(level) : none)

export const standingLevels = (position: FuturesPosition): Levels => ({
  tp: textOf(shownLevel(position, 'tp'), ''),
  sl: textOf(shownLevel(position, 'sl'), ''),
})

/** A typed level as it is sent: "0" clears it. Undefined when it is no price. */
export function levelToSend(typed: string): string | undefined {
  const price = readOptional(typed)
  return price === '' ? '0' : price
}

/** What is sent for one order: a level that was typed goes to all of them, the others stay as they are. */
export function levelsOf(order: number, { tpSlLegs }: FuturesPosition, typed: Partial<Levels>): Levels {
  const leg = tpSlLegs.find(({ orderId }) => orderId === order)
  return { tp: textOf(leg?.tp, '0'), sl: textOf(leg?.sl, '0'), ...typed }
}

/** How much of a position has the level that the sheet shows. Undefined when all of its orders have the same. */
export function coveredVolume(
  position: FuturesPosition,
  kind: keyof Levels,
  typed: string | undefined,
): number | undefined {
  const shown = shownLevel(position, kind)
  if (shown === undefined) return undefined
  const legs = position.tpSlLegs.filter((leg) => leg[kind] === shown)
  const covered = roundSize(legs.reduce((sum, { volume }) => sum + volume, 0))
  // Without the sizes of its orders, nobody knows how much of the position that is.
  if (covered === 0 || covered >= position.volume) return undefined
  if (typed === undefined) return covered
  return typed.trim() === '' ? 0 : position.volume
}
