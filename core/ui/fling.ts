/** Pixels a millisecond: faster than anybody reads. */
const TOO_FAST_TO_READ = 0.4
/** After a fling all that it held back is due: prices come after up to a quarter of a second. */
const LANDING_MS = 500
/** What is due then is done one by one, between two pictures. */
const PAUSE_MS = 16

let flying = false
let landedAt = -Infinity
const waiting = new Set<() => void>()
const due = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

/** Whether a long list flies past just now. */
export const isFlying = (): boolean => flying

/** Told by a list that moves at this speed, and at last that it has stopped. */
export function fly(speed: number): void {
  const was = flying
  flying = speed > TOO_FAST_TO_READ
  if (!was || flying) return
  landedAt = performance.now()
  waiting.forEach((run) => due.add(run))
  if (due.size > 0) timer ??= setTimeout(runNext, PAUSE_MS)
}

/** Whether the end of a fling was so recent that only a little at a time should change. */
export const isLanding = (): boolean => flying || performance.now() - landedAt < LANDING_MS

/** Runs this at once, or a little later when a fling has just ended: too much at a time would make the list stutter. */
export function calmly(run: () => void): void {
  if (!isLanding()) return run()
  due.add(run)
  timer ??= setTimeout(runNext, PAUSE_MS)
}

function runNext(): void {
  timer = undefined
  if (flying) return
  // The newest first: the oldest belong to rows that have flown past.
  const run = [...due].at(-1)
  if (!run) return
  due.delete(run)
  run()
  if (due.size > 0) timer ??= setTimeout(runNext, PAUSE_MS)
}

export const forget = (run: () => void): void => void due.delete(run)

/** What nobody could see during a fling can wait until the list can be read again. */
export function onLanding(run: () => void): () => void {
  waiting.add(run)
  return () => {
    waiting.delete(run)
    forget(run)
  }
}

const asked = new Set<string>()
/** Pictures that fly past in a list are not asked for: only what has been seen once shows at any speed. */
export function mayShow(address: string): boolean {
  if (!flying) asked.add(address)
  return asked.has(address)
}
