import { useEffect, useEffectEvent, useRef, useState, type ReactElement, type ReactNode } from 'react'
import { StyleSheet, View, type RefreshControlProps, type StyleProp, type ViewStyle } from 'react-native'
import { useScreenReader } from '#/core/ui/systemSettings'
import { List } from './List'

interface LiveListProps {
  /** One key for each row; live prices may change their order at any time. */
  rows: readonly string[]
  /** What the rows were chosen by. Another choice shows at once, from the top. */
  choice: string
  rowHeight: number
  renderRow: (row: string, place: number) => ReactNode
  refreshControl?: ReactElement<RefreshControlProps>
  /** Instead of rows when there are none. */
  empty: ReactElement
  contentStyle?: StyleProp<ViewStyle>
}

/** How often rows are sorted anew. More often would make them hard to read. */
const ORDER_MS = 2000
/** How long sorting still waits after a touch or a scroll, so that a double tap hits the same row. */
const STILL_MS = 300
const LONGEST_TOUCH_MS = 10_000

/**
 * A long list whose order follows live prices. Rows must not move under the finger: the order waits while
 * the list is touched or moves, and as long as a screen reader is on.
 */
export function LiveList(props: LiveListProps) {
  const { rows, choice, rowHeight, renderRow, refreshControl, empty, contentStyle } = props
  const busyUntil = useRef(0)
  const isRead = useScreenReader()
  const touched = () => {
    // With a limit: when the touched row is removed, the end of the touch is never reported.
    busyUntil.current = Date.now() + LONGEST_TOUCH_MS
  }
  const released = () => {
    busyUntil.current = Date.now() + STILL_MS
  }
  return (
    <View onTouchStart={touched} onTouchEnd={released} onTouchCancel={released} style={styles.fill}>
      <List
        uniform
        items={useCalmOrder(rows, choice, () => !isRead && Date.now() >= busyUntil.current)}
        keyOf={itself}
        renderItem={renderRow}
        choice={choice}
        onScroll={released}
        rowHeight={rowHeight}
        refreshControl={refreshControl}
        empty={empty}
        contentStyle={contentStyle}
      />
    </View>
  )
}

const itself = (row: string) => row

/** The rows, whose order follows `rows` only while `mayChange` allows it. New rows show at once. */
function useCalmOrder(rows: readonly string[], choice: string, mayChange: () => boolean): readonly string[] {
  const [shown, setShown] = useState({ rows, choice })
  const isOrderOnly = shown.choice === choice && haveSame(shown.rows, rows)
  if (!isOrderOnly) setShown({ rows, choice })
  const update = useEffectEvent(() => {
    if (shown.rows !== rows && mayChange()) setShown({ rows, choice })
  })
  useEffect(() => {
    const timer = setInterval(update, ORDER_MS)
    return () => clearInterval(timer)
  }, [])
  return isOrderOnly ? shown.rows : rows
}

function haveSame(some: readonly string[], others: readonly string[]): boolean {
  if (some === others) return true
  const known = new Set(some)
  return some.length === others.length && others.every((row) => known.has(row))
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
