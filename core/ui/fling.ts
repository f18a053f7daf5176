/** Pixels a millisecond: faster than anybody reads. */
const TOO_FAST_TO_READ = 0.4

let flying = false
const waiting = new Set<() => void>()

/** Whether a long list flies past just now. */
export const isFlying = (): boolean => flying

/** Told by a list that moves at this speed, and at last that it has stopped. */
export function fly(speed: number): void {
  const was = flying
  flying = speed > TOO_FAST_TO_READ
  if (was && !flying) land([...waiting])
}

/** A few at a time: all at once would hold up the end of the fling. */
function land(rest: (() => void)[]): void {
  if (flying) return
  for (const run of rest.splice(0, 4)) run()
  if (rest.length) setTimeout(() => land(rest), 32)
}

/** What nobody could see during a fling can wait until the list can be read again. */
export function onLanding(run: () => void): () => void {
  waiting.add(run)
  return () => void waiting.delete(run)
}

const asked = new Set<string>()
/** Pictures that fly past in a list are not asked for: only what has been seen once shows at any speed. */
export function mayShow(address: string): boolean {
  if (!flying) asked.add(address)
  return asked.has(address)
}
