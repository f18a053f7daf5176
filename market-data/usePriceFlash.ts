import { useEffect, useState } from 'react'
import { withNextPrices } from './spotPrices'

export type Flash = 'up' | 'down' | undefined

/** Which way a number has just moved; nothing for its first value, and nothing again after a while. */
export function usePriceFlash(value: number, duration = 600): Flash {
  const [seen, setSeen] = useState<{ value: number; flash: Flash }>({ value, flash: undefined })
  // Noticed while rendering, not after it: number and colour change in one go.
  if (!Object.is(seen.value, value)) setSeen({ value, flash: directionOf(seen.value, value) })

  useEffect(() => {
    if (!seen.flash) return undefined
    return endTogether(duration, () => setSeen({ value: seen.value, flash: undefined }))
  }, [seen, duration])
  return seen.flash
}

function directionOf(before: number, now: number): Flash {
  if (!Number.isFinite(before) || !Number.isFinite(now)) return undefined
  return now > before ? 'up' : 'down'
}

const starting = new Map<number, Set<() => void>>()

/** Rows that began to flash together end together, in one redraw of the list. */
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
