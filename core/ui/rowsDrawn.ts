import { startTransition } from 'react'
import { calmly, fly, forget, isFlying, isLanding } from './fling'
import type { Sight } from './sight'

/** Rows drawn on either side of the screen while a list rests, about seven screens: a throw then moves finished rows. */
const SPARE = 100
/** When fewer than these are left on one side, it is filled up again. */
const LOW = 50
/** Rows that stand ready beyond the screen when a fling has come to the end of what had been drawn. */
const AHEAD = 8
/** Rows drawn together: each redraw has a price of its own, and too many would keep a finger waiting. */
const TOGETHER = 6
const PAUSE_MS = 24
/** Rows in sight that change places together at the end of a fling. */
const MOVES = 2

/** Rows beyond the edge that count as in sight: they may come next. */
const EDGE = 2

/** A list that has not moved for so long can be read. */
const STILL_MS = 100
/** Then nobody seems to want anything from it: time to draw the rows around the screen. */
const QUIET_MS = 500
/** Who has just chosen other rows may choose again. */
const CHOSEN_MS = 2000

let stirredAt = 0
/** Told when somebody taps on something: drawing ahead would only hold up the answer. */
export const pauseDrawingAhead = (): void => void (stirredAt = performance.now())

/** What stands at each place of a list; nothing where no row has been drawn yet. */
export type Places = readonly (string | undefined)[]

export interface View {
  /** The first row in sight when this was drawn. */
  top: number
  /** Out of sight, it may be what belonged there before. */
  drawn: Places
  choice: string
}

/**
 * What a list shows of its rows of now: all that are in sight. Only when live prices have changed their order during a
 * fling, some follow a moment later.
 */
export function placesOf(view: View, rows: readonly string[], choice: string, inSight: number): Places {
  const places = view.drawn.slice(0, rows.length)
  const first = view.choice === choice ? Math.max(0, Math.min(view.top, rows.length - inSight)) : 0
  const most = view.choice === choice && isLanding() ? MOVES : Infinity
  let moves = 0
  for (let at = Math.max(0, first - EDGE); at < Math.min(first + inSight + EDGE, rows.length); at++) {
    if (places[at] === rows[at]) continue
    if (places[at] === undefined || moves++ < most) places[at] = rows[at]
  }
  return places
}

/** Knows where a list is and how fast it goes, and has its rows drawn when there is time for it. */
export class RowsDrawn {
  private offset = 0
  private movedAt = 0
  private timer: ReturnType<typeof setTimeout> | undefined

  /** The first row in sight, and how many are. */
  private row = 0
  private inSight = 0
  /** The first row in sight as the last redraw was told. */
  private top = 0
  private readonly sights = new Map<Sight, number>()

  private rows: readonly string[] = []
  private choice: string | undefined
  private places: Places = []
  private readonly show: (view: View) => void
  private filling = false
  /** Whether rows of another choice may still stand out of sight. */
  private outdated = false

  constructor(show: (view: View) => void) {
    this.show = show
  }

  /** Told after each redraw. */
  stand(places: Places, rows: readonly string[], choice: string, inSight: number): void {
    if (choice !== this.choice) {
      this.offset = this.row = 0
      this.outdated = this.choice !== undefined
      stirredAt = performance.now()
      this.wake()
    }
    this.places = places
    this.rows = rows
    this.choice = choice
    this.inSight = inSight
    this.look()
  }

  /** Told with each movement. */
  follow(offset: number, rowHeight: number): void {
    const now = performance.now()
    const way = offset - this.offset
    if (way === 0) return
    fly(Math.abs(way) / Math.max(8, now - this.movedAt))
    this.offset = offset
    this.movedAt = stirredAt = now
    this.wake()
    const row = Math.max(0, Math.floor(offset / rowHeight))
    if (row === this.row) return
    this.row = row
    if (!isFlying()) this.look()
    const last = row + this.inSight - 1
    const missing = this.find(this.isMissing, row, last)
    if (missing.length > 0) return this.draw(missing)
    const next =
      way > 0
        ? this.find(this.isMissing, last + 1, last + AHEAD)
        : this.find(this.isMissing, row - AHEAD, row - 1)
    if (next.length >= AHEAD / 2) startTransition(() => this.draw(next))
  }

  /** Tells a row whether it is in sight, from now on. */
  place(sight: Sight, row: number): () => void {
    this.sights.set(sight, row)
    sight.turn(this.sees(row))
    return () => void this.sights.delete(sight)
  }

  private look(): void {
    this.sights.forEach((row, sight) => sight.turn(this.sees(row)))
    if (this.moved().length > 0) calmly(this.move)
  }

  private sees(row: number): boolean {
    return row >= this.row - 1 && row <= this.row + this.inSight
  }

  private readonly moved = () => this.find(this.isOld, this.row - EDGE, this.row + this.inSight - 1 + EDGE)
  private readonly move = () => {
    const moved = this.moved()
    if (moved.length > 0) this.draw(isLanding() && !this.outdated ? moved.slice(0, MOVES) : moved)
  }

  /** Rows of another choice would be wrong even at a glance; those that only change places would not. */
  private readonly isMissing = (at: number) =>
    this.outdated ? this.isOld(at) : this.places[at] === undefined
  private readonly isOld = (at: number) => this.places[at] !== this.rows[at]

  private find(wanted: (at: number) => boolean, from: number, to: number): number[] {
    const found: number[] = []
    for (let at = Math.max(0, from); at <= Math.min(to, this.rows.length - 1); at++)
      if (wanted(at)) found.push(at)
    return found
  }

  private draw(places: number[], within = Infinity): void {
    const last = this.row + this.inSight - 1
    const drawn = this.places.map((row, at) =>
      Math.max(this.row - at, at - last) > within ? undefined : row,
    )
    for (const at of places) drawn[at] = this.rows[at]
    this.places = drawn
    this.top = this.row
    this.show({ top: this.row, drawn, choice: this.choice! })
  }

  readonly wake = (): void => {
    this.timer ??= setTimeout(this.rest, STILL_MS)
  }

  private readonly rest = () => {
    this.timer = undefined
    const now = performance.now()
    if (now - this.movedAt >= STILL_MS) {
      fly(0)
      this.look()
      // Rows of another choice are then drawn where the list is, in one go.
      if (this.top !== this.row) startTransition(() => this.draw([]))
    }
    if (now - stirredAt < (this.outdated ? CHOSEN_MS : QUIET_MS)) return this.wake()
    const missing =
      this.around(this.filling || this.outdated ? SPARE : LOW).length > 0 ? this.around(SPARE) : []
    this.filling = missing.length > 0
    if (!this.filling) {
      // What lies further away is still of the choice before.
      if (this.outdated) startTransition(() => this.draw([], SPARE))
      this.outdated = false
      return
    }
    // Whoever has gone through thousands of rows does not keep them all.
    startTransition(() => this.draw(missing.slice(0, TOGETHER), 2 * SPARE))
    this.timer = setTimeout(this.rest, PAUSE_MS)
  }

  /** What is missing around the screen, the nearest first. */
  private around(spare: number): number[] {
    return [
      ...this.find(this.isMissing, this.row, this.row + this.inSight - 1 + spare),
      ...this.find(this.isMissing, this.row - spare, this.row - 1).reverse(),
    ]
  }

  readonly stop = () => {
    clearTimeout(this.timer)
    this.timer = undefined
    forget(this.move)
    fly(0)
  }
}
