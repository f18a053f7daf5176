import { createContext } from 'react'
import { calmly, forget } from './fling'

/** Whether a row of a long list is in sight: what changes in the rows around it can wait until they are looked at. */
export class Sight {
  private seen = true
  private readonly waiting = new Set<() => void>()

  whenSeen(run: () => void): void {
    if (this.seen) calmly(run)
    else this.waiting.add(run)
  }

  forget(run: () => void): void {
    this.waiting.delete(run)
    forget(run)
  }

  turn(seen: boolean): void {
    this.seen = seen
    if (!seen || this.waiting.size === 0) return
    const runs = [...this.waiting]
    this.waiting.clear()
    runs.forEach(calmly)
  }
}

/** Nothing outside of a long list, where everything counts as seen. */
export const SightContext = createContext<Sight | undefined>(undefined)
