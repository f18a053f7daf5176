import { useEffect, useRef, useState, type ReactElement, type ReactNode } from 'react'
import { StyleSheet, View, type RefreshControlProps, type StyleProp, type ViewStyle } from 'react-native'
import { useScreenReader } from '#/core/ui/systemSettings'
import { List } from './List'

interface LiveListProps {
  /** One key for each row; live prices may change their order at any time. */
  rows: readonly string[]
  /** What the rows were chosen by. Another choice shows at once, from the top. */
  choice: string
  /** Of every row. */
  rowHeight: number
  renderRow: (row: string, place: number) => ReactNode
  refreshControl?: ReactElement<RefreshControlProps>
  /** Instead of rows when there are none. */
  empty: ReactElement
  contentStyle?: StyleProp<ViewStyle>
}

/** So long after a touch or a movement the order still waits: the second tap of two means the same row. */
const STILL_MS = 300

/**
 * A long list whose order follows live prices. Whoever reaches for a row must not press another: the order waits while
 * the list is touched or moves, and while the phone reads it aloud.
 */
export function LiveList({ rows, choice, renderRow, ...list }: LiveListProps) {
  const [busy, setBusy] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const touched = () => {
    clearTimeout(timer.current)
    setBusy(true)
  }
  const released = () => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setBusy(false), STILL_MS)
  }
  const isRead = useScreenReader()
  return (
    <View onTouchStart={touched} onTouchEnd={released} onTouchCancel={released} style={styles.fill}>
      <List
        uniform
        items={useSteadyOrder(rows, choice, busy || isRead)}
        keyOf={itself}
        renderItem={renderRow}
        choice={choice}
        onScroll={() => {
          touched()
          released()
        }}
        {...list}
      />
    </View>
  )
}

const itself = (row: string) => row

/** The rows in the order they had when `steady` began, for as long as they are the same ones. */
function useSteadyOrder(rows: readonly string[], choice: string, steady: boolean): readonly string[] {
  const [held, setHeld] = useState<{ rows: readonly string[]; choice: string }>()
  if (!steady) {
    if (held) setHeld(undefined)
    return rows
  }
  if (held?.choice === choice && haveSame(held.rows, rows)) return held.rows
  setHeld({ rows, choice })
  return rows
}

function haveSame(some: readonly string[], others: readonly string[]): boolean {
  const known = new Set(some)
  return some.length === others.length && others.every((row) => known.has(row))
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
