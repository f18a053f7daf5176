import {
  memo,
  startTransition,
  useEffect,
  useLayoutEffect,
  useState,
  type ReactElement,
  type ReactNode,
} from 'react'
import { useWindowDimensions, type RefreshControlProps } from 'react-native'
import { Box, Slot } from '#/core/platform/Box'
import { Scroller } from '#/core/platform/Scroller'
import { fly, isFlying } from './fling'
import { Sight, SightContext } from './sight'

interface RowListProps {
  /** One key for each row. */
  rows: readonly string[]
  rowHeight: number
  renderRow: (row: string) => ReactNode
  refreshControl: ReactElement<RefreshControlProps>
  /** Instead of rows when there are none. */
  empty: ReactNode
}

/** Rows drawn beyond the screen, on the side that the list is moving to, and on the other. */
const AHEAD = 8
const BEHIND = 1
/** Rows that change together: drawing one by one costs nearly twice as much. */
const TOGETHER = 4
/** A list that has not moved for so long rests. */
const REST_MS = 100

/**
 * A long list of rows that are all equally high. As nothing has to be measured, a fling costs no more than the rows
 * that come into sight: each is drawn by the parts of one that has just left.
 */
export function RowList({ rows, rowHeight, renderRow, refreshControl, empty }: RowListProps) {
  const [height, setHeight] = useState(useWindowDimensions().height)
  const [top, setTop] = useState(0)
  const [restedAt, setRestedAt] = useState(0)
  const [scrolling] = useState(() => new Scrolling(setTop, setRestedAt))
  useEffect(() => scrolling.stop, [scrolling])
  useLayoutEffect(() => scrolling.drawn(top), [scrolling, top])
  useLayoutEffect(() => scrolling.resize(height / rowHeight), [scrolling, height, rowHeight])

  const parts = Math.min(rows.length, Math.ceil(height / rowHeight) + 1 + AHEAD + BEHIND)
  const within = (row: number) => Math.max(0, Math.min(row, rows.length - parts))
  const first = within(top)
  const leading = within(restedAt)
  return (
    <Scroller
      onHeight={setHeight}
      onMove={(offset) => scrolling.follow(offset, rowHeight)}
      refreshControl={refreshControl}
    >
      {rows.length === 0 && empty}
      <Box style={{ position: 'relative', height: rows.length * rowHeight }}>
        {Array.from({ length: parts }, (_, at) => {
          const part = (leading + at) % parts
          const index = first + ((part + parts - (first % parts)) % parts)
          return (
            <Part
              key={part}
              row={rows[index]!}
              index={index}
              height={rowHeight}
              scrolling={scrolling}
              renderRow={renderRow}
            />
          )
        })}
      </Box>
    </Scroller>
  )
}

/** Where a list is, and how fast it goes. */
class Scrolling {
  private offset = 0
  /** The first row in sight, and how many are. */
  private row = 0
  private count = 0
  private readonly sights = new Map<Sight, number>()
  private first = 0
  private shown = 0
  private movedAt = 0
  private timer: ReturnType<typeof setTimeout> | undefined
  private readonly show: (firstRow: number) => void
  private readonly arrange: (firstRow: number) => void

  constructor(show: (firstRow: number) => void, arrange: (firstRow: number) => void) {
    this.show = show
    this.arrange = arrange
  }

  follow(offset: number, rowHeight: number): void {
    const now = performance.now()
    const way = offset - this.offset
    if (way === 0) return
    fly(Math.abs(way) / Math.max(8, now - this.movedAt))
    this.offset = offset
    this.movedAt = now
    const row = Math.floor(offset / rowHeight)
    if (row !== this.row) {
      this.row = row
      if (!isFlying()) this.look()
    }
    const first = Math.max(0, row - (way > 0 ? BEHIND : AHEAD))
    const next = first - (first % TOGETHER)
    if (next !== this.first) {
      this.first = next
      // In small steps between the frames, unless the rows drawn so far have been left behind.
      if (this.shown > row || this.shown + AHEAD + BEHIND < row) this.show(next)
      else startTransition(() => this.show(next))
    }
    this.timer ??= setTimeout(this.watch, REST_MS)
  }

  resize(count: number): void {
    this.count = count
    this.look()
  }

  place(sight: Sight, row: number): () => void {
    this.sights.set(sight, row)
    sight.turn(this.sees(row))
    return () => void this.sights.delete(sight)
  }

  private sees(row: number): boolean {
    return row >= this.row - 1 && row <= this.row + this.count + 1
  }

  private look(): void {
    this.sights.forEach((row, sight) => sight.turn(this.sees(row)))
  }

  drawn(first: number): void {
    this.shown = first
  }

  private readonly watch = () => {
    const rested = performance.now() - this.movedAt
    // Whoever hears the rows or tabs through them meets them in their order. Moving them about can wait for a quiet
    // moment, when all else that waited for the end of a fling has been drawn.
    const settled = rested >= 4 * REST_MS
    this.timer = settled ? undefined : setTimeout(this.watch, REST_MS)
    if (rested >= REST_MS) {
      fly(0)
      this.look()
    }
    if (settled) this.arrange(this.first)
  }

  readonly stop = () => {
    clearTimeout(this.timer)
    this.timer = undefined
    fly(0)
  }
}

interface PartProps {
  row: string
  index: number
  height: number
  scrolling: Scrolling
  renderRow: (row: string) => ReactNode
}
const Part = memo(function Part({ row, index, height, scrolling, renderRow }: PartProps) {
  const [sight] = useState(() => new Sight())
  useLayoutEffect(() => scrolling.place(sight, index), [scrolling, sight, index])
  return (
    <Slot top={index * height} height={height}>
      <SightContext value={sight}>{renderRow(row)}</SightContext>
    </Slot>
  )
})
