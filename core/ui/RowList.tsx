import { memo, useEffect, useLayoutEffect, useState, type ReactElement, type ReactNode } from 'react'
import { useWindowDimensions, type RefreshControlProps } from 'react-native'
import { Box, Layer, Slot } from '#/core/platform/Box'
import { Scroller } from '#/core/platform/Scroller'
import { placesOf, RowsDrawn, type Places, type View } from './rowsDrawn'
import { Sight, SightContext } from './sight'
import { useScreenReader } from './systemSettings'

interface RowListProps {
  /** One key for each row. */
  rows: readonly string[]
  /**
   * What the rows were chosen by. Another choice shows at once, from the top; an order that shifts with the prices may
   * follow.
   */
  choice: string
  rowHeight: number
  renderRow: (row: string) => ReactNode
  refreshControl: ReactElement<RefreshControlProps>
  /** Instead of rows when there are none. */
  empty: ReactNode
}

/** Rows that are put on the screen together: when one changes, only these are looked at again. */
const BLOCK = 12

/**
 * A long list of rows that are all equally high, so that nothing has to be measured. Rows around the screen are drawn
 * while the list rests, and a fling moves over them.
 */
export function RowList(props: RowListProps) {
  const { choice, rowHeight, renderRow, refreshControl, empty } = props
  const rows = useSteady(props.rows, choice)
  const [height, setHeight] = useState(useWindowDimensions().height)
  const inSight = Math.ceil(height / rowHeight) + 1
  const [view, setView] = useState<View>({ top: 0, drawn: [], choice })
  const [drawn] = useState(() => new RowsDrawn(setView))
  const places = placesOf(view, rows, choice, inSight)
  useLayoutEffect(() => drawn.stand(places, rows, choice, inSight))
  useEffect(() => {
    drawn.wake()
    return drawn.stop
  }, [drawn])
  return (
    <Scroller
      onHeight={setHeight}
      onMove={(offset) => drawn.follow(offset, rowHeight)}
      refreshControl={refreshControl}
      content={choice}
    >
      {rows.length === 0 && empty}
      <Box style={{ position: 'relative', height: rows.length * rowHeight }}>
        {Array.from({ length: Math.ceil(places.length / BLOCK) }, (_, at) => (
          <Block
            key={at}
            first={at * BLOCK}
            rows={places.slice(at * BLOCK, (at + 1) * BLOCK)}
            rowHeight={rowHeight}
            drawn={drawn}
            renderRow={renderRow}
          />
        ))}
      </Box>
    </Scroller>
  )
}

/** Whoever hears one row must not press another: while the phone reads aloud, prices don't change the order. */
function useSteady(rows: readonly string[], choice: string): readonly string[] {
  const reading = useScreenReader()
  const [heard, setHeard] = useState({ rows, choice })
  if (!reading) return rows
  if (heard.choice === choice && haveSame(heard.rows, rows)) return heard.rows
  setHeard({ rows, choice })
  return rows
}
function haveSame(some: readonly string[], others: readonly string[]): boolean {
  const known = new Set(some)
  return some.length === others.length && others.every((row) => known.has(row))
}

interface BlockProps {
  first: number
  rows: Places
  rowHeight: number
  drawn: RowsDrawn
  renderRow: (row: string) => ReactNode
}
const Block = memo(
  function Block({ first, rows, rowHeight, drawn, renderRow }: BlockProps) {
    return (
      <Layer top={first * rowHeight} height={rows.length * rowHeight}>
        {rows.map(
          (row, at) =>
            row !== undefined && (
              <Part
                key={at}
                row={row}
                index={first + at}
                top={at * rowHeight}
                height={rowHeight}
                drawn={drawn}
                renderRow={renderRow}
              />
            ),
        )}
      </Layer>
    )
  },
  (before, now) =>
    before.renderRow === now.renderRow &&
    before.rowHeight === now.rowHeight &&
    before.rows.length === now.rows.length &&
    now.rows.every((row, at) => row === before.rows[at]),
)

interface PartProps {
  row: string
  index: number
  top: number
  height: number
  drawn: RowsDrawn
  renderRow: (row: string) => ReactNode
}
const Part = memo(function Part({ row, index, top, height, drawn, renderRow }: PartProps) {
  const [sight] = useState(() => new Sight())
  useLayoutEffect(() => drawn.place(sight, index), [drawn, sight, index])
  return (
    <Slot top={top} height={height}>
      <SightContext value={sight}>{renderRow(row)}</SightContext>
    </Slot>
  )
})
