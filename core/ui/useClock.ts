import { useSyncExternalStore } from 'react'

const listeners = new Set<() => void>()
let timer: ReturnType<typeof setInterval> | undefined
let now = 0
/** Whole seconds, so that components rendered within the same second agree. */
const look = () => {
  now = Math.floor(Date.now() / 1000) * 1000
}

function listen(listener: () => void): () => void {
  if (listeners.size === 0)
    timer = setInterval(() => {
      look()
      listeners.forEach((tell) => tell())
    }, 1000)
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
    if (listeners.size === 0) clearInterval(timer)
  }
}

/**
 * What `read` makes of the time, second by second: a countdown, or whether something has begun. The
 * component renders again only when that changes, so let it return a text or a flag.
 */
export const useClock = <Value extends string | number | boolean>(read: (now: number) => Value): Value =>
  useSyncExternalStore(listen, () => {
    // Without listeners no timer runs, so `now` may be old.
    if (listeners.size === 0) look()
    return read(now)
  })
