/*
 * Plays a row's layout and scroll events into `useChosenInSight` by hand and collects the offsets
 * it scrolls to, while `Activity` hides and shows it like a tab.
 */
import { renderHook } from '@testing-library/react-native'
import { Activity, type ReactNode } from 'react'
import type { LayoutChangeEvent, ScrollViewInstance } from 'react-native'
import { useChosenInSight } from './useChosenInSight'

test('a row that was swiped stays where it is, whatever its figures do, until something else is chosen', async () => {
  let mode: 'visible' | 'hidden' = 'visible'
  const { result, rerender } = await renderHook(useChosenInSight, {
    initialProps: 'BTC',
    wrapper: ({ children }: { children: ReactNode }) => <Activity mode={mode}>{children}</Activity>,
  })
  const scrollTo = jest.fn()
  result.current.row.ref.current = { scrollTo } as unknown as ScrollViewInstance
  const layout = (x: number, width: number) =>
    ({ nativeEvent: { layout: { x, width } } }) as LayoutChangeEvent
  const draw = () => {
    result.current.row.onLayout(layout(0, 400))
    result.current.item('BTC').onLayout(layout(0, 100))
    result.current.item('XRP').onLayout(layout(800, 100))
    result.current.row.onContentSizeChange(900)
    // `splice(0)` empties the record, so each `draw` returns only the scrolls since the last one.
    return scrollTo.mock.calls.splice(0).map(([{ x }]) => x)
  }
  draw()
  result.current.row.onScrollBeginDrag()
  result.current.row.onScroll({ nativeEvent: { contentOffset: { x: 450 } } } as never)
  // BTC at 0 lies left of 450, so only the swipe keeps the row from scrolling back.
  expect(draw()).toEqual([])
  // The row stays also after a look at another tab.
  for (mode of ['hidden', 'visible'] as const) await rerender('BTC')
  expect(draw()).toEqual([])
  await rerender('XRP')
  // XRP ends at 900, past the 850 in sight: 800 + 100 + 40 - 400 = 540, capped at the 500 that can
  // scroll.
  expect(draw()).toContain(500)
})
