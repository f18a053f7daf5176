import { useEffect, useState } from 'react'
import { withNextPrices } from '#/market-data/spotPrices'

export type Flash = 'up' | 'down' | undefined

interface Seen {
  value: number
  subject: string
  flash: Flash
}

/**
 * Which way a number has just moved; undefined for its first value, and again after `duration`. Lists reuse a row for
 * another pair: with `subject` naming the pair, the other pair's price is no move.
 */
export function usePriceFlash(value: number, duration = 600, subject = ''): Flash {
  const [seen, setSeen] = useState<Seen>({ value, subject, flash: undefined })
  // Compared while rendering, not in an effect, so that number and colour change in one go.
  if (!Object.is(seen.value, value) || seen.subject !== subject)
    setSeen({ value, subject, flash: seen.subject === subject ? directionOf(seen.value, value) : undefined })

  useEffect(() => {
    if (!seen.flash) return undefined
    return endTogether(duration, () => setSeen({ ...seen, flash: undefined }))
  }, [seen, duration])
  return seen.flash
}

function directionOf(before: number, now: number): Flash {
  if (!Number.isFinite(before) || !Number.isFinite(now)) return undefined
  return now > before ? 'up' : 'down'
}

const starting = new Map<number, Set<() => void>>()

/** Rows that began to flash together end together, in one render of the list. */
function endTogether(duration: number, end: () => void): () => void {
  let group = starting.get(duration)
  if (!group) {
    const ends = (group = new Set())
    starting.set(duration, ends)
    queueMicrotask(() => starting.delete(duration))
    setTimeout(() => withNextPrices(() => ends.forEach((one) => one())), duration)
  }
  const mine = group.add(end)
  return () => void mine.delete(end)
}
