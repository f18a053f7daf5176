import { plain, readOptional } from '#/core/format/amount'
import { roundSize, type FuturesPosition, type TpSlLeg } from '#/features/futures/rules/positions'

/** Take-profit and stop-loss, as they stand in the sheet or are sent. */
export type Levels = Record<'tp' | 'sl', string>

/** The first level of this kind. An order may have one leg for both of its levels, or one for each. */
const firstLevel = (legs: readonly TpSlLeg[], kind: keyof Levels) =>
  legs.find((leg) => (leg[kind] ?? 0) > 0)?.[kind]

function textsOf(legs: readonly TpSlLeg[], none: string): Levels {
  const text = (kind: keyof Levels) => {
    const level = firstLevel(legs, kind)
    return level === undefined ? none : plain(level)
  }
  return { tp: text('tp'), sl: text('sl') }
}

/** The orders that a position came from can have different levels. The sheet shows the first one of each kind. */
export const standingLevels = ({ tpSlLegs }: FuturesPosition): Levels => textsOf(tpSlLegs, '')

/** A typed level as it is sent: "0" clears it. Undefined when it is no price. */
export function levelToSend(typed: string): string | undefined {
  const price = readOptional(typed)
  return price === '' ? '0' : price
}

/** What is sent for one order: a level that was typed goes to all of them, the others stay as they are. */
export function levelsOf(
  order: number,
  { orderIds, tpSlLegs }: FuturesPosition,
  typed: Partial<Levels>,
): Levels {
  // Legs that name none of the position's orders can't be told apart: what the sheet shows stands for all of them.
  const areNamed = tpSlLegs.some(({ orderId }) => orderIds.includes(orderId))
  const legs = areNamed ? tpSlLegs.filter(({ orderId }) => orderId === order) : tpSlLegs
  return { ...textsOf(legs, '0'), ...typed }
}

/** How much of a position has the level that stands in the sheet. Undefined when all of its orders have the same. */
export function coveredVolume(position: FuturesPosition, kind: keyof Levels): number | undefined {
  const shown = firstLevel(position.tpSlLegs, kind)
  if (shown === undefined) return undefined
  const legs = position.tpSlLegs.filter((leg) => leg[kind] === shown)
  const covered = roundSize(legs.reduce((sum, { volume }) => sum + volume, 0))
  // Without the sizes of its orders, nobody knows how much of the position that is.
  return covered === 0 || covered >= position.volume ? undefined : covered
}
