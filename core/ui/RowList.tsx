import { memo, useEffect, useState, type ReactElement, type ReactNode } from 'react'
import {
  Platform,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type RefreshControlProps,
} from 'react-native'
import { Box } from '#/core/platform/Box'
import { fly } from './fling'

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
const AHEAD = 5
const BEHIND = 1
/** A list that has not moved for so long rests. */
const REST_MS = 150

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

  const parts = Math.min(rows.length, Math.ceil(height / rowHeight) + 1 + AHEAD + BEHIND)
  const within = (row: number) => Math.max(0, Math.min(row, rows.length - parts))
  const first = within(top)
  const leading = within(restedAt)
  return (
    <ScrollView
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      onScroll={({ nativeEvent }) => scrolling.follow(nativeEvent.contentOffset.y, rowHeight)}
      scrollEventThrottle={1}
      keyboardShouldPersistTaps="handled"
      refreshControl={refreshControl}
      style={styles.list}
    >
      {rows.length === 0 && empty}
      <View style={{ height: rows.length * rowHeight }}>
        {Array.from({ length: parts }, (_, at) => {
          const part = (leading + at) % parts
          const index = first + ((part + parts - (first % parts)) % parts)
          return (
            <Part
              key={part}
              row={rows[index]!}
              top={index * rowHeight}
              height={rowHeight}
              renderRow={renderRow}
            />
          )
        })}
      </View>
    </ScrollView>
  )
}

/** Where a list is, and how fast it goes. */
class Scrolling {
  private offset = 0
  private first = 0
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
    this.first = Math.max(0, Math.floor(offset / rowHeight) - (way > 0 ? BEHIND : AHEAD))
    this.show(this.first)
    this.timer ??= setTimeout(this.watch, REST_MS)
  }

  private readonly watch = () => {
    const left = this.movedAt + REST_MS - performance.now()
    this.timer = left > 0 ? setTimeout(this.watch, left) : undefined
    if (this.timer !== undefined) return
    fly(0)
    // Whoever hears the rows or tabs through them meets them in their order. Moving them about could wait until now.
    this.arrange(this.first)
  }

  readonly stop = () => {
    clearTimeout(this.timer)
    this.timer = undefined
    fly(0)
  }
}

interface PartProps {
  row: string
  top: number
  height: number
  renderRow: (row: string) => ReactNode
}
const Part = memo(function Part({ row, top, height, renderRow }: PartProps) {
  return <Box style={[styles.part, { top, height }]}>{renderRow(row)}</Box>
})

const styles = StyleSheet.create({
  list: { flex: 1 },
  part: {
    position: 'absolute',
    left: 0,
    right: 0,
    // Tells the browser that it need not look at the other rows when one changes.
    ...(Platform.OS === 'web' && { contain: 'strict' }),
  },
})
