import { createContext } from 'react'

/** Whether a row of a long list is in sight: what changes in the rows around it can wait until they are looked at. */
export class Sight {
  private seen = true
  private readonly waiting = new Set<() => void>()

  whenSeen(run: () => void): void {
    if (this.seen) run()
    else this.waiting.add(run)
  }

  forget(run: () => void): void {
    this.waiting.delete(run)
  }

  turn(seen: boolean): void {
    this.seen = seen
    if (!seen || this.waiting.size === 0) return
    const runs = [...this.waiting]
    this.waiting.clear()
    runs.forEach((run) => run())
  }
}

/** Nothing outside of a long list, where everything counts as seen. */
export const SightContext = createContext<Sight | undefined>(undefined)
