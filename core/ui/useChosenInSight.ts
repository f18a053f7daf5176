import { useEffect, useRef } from 'react'
import {
  I18nManager,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollViewInstance,
} from 'react-native'
import { leftmostOffset } from '#/core/platform/direction'

/** How much of its neighbour shows beside the chosen one, so that people see that there is more. */
const NEIGHBOUR = 40

/**
 * Keeps the chosen one of a row that scrolls sideways in sight, also when it was chosen elsewhere. `row` belongs to the
 * `ScrollView`, `item(value)` to everything in it.
 */
export function useChosenInSight(chosen: string | undefined) {
  const scroller = useRef<ScrollViewInstance>(null)
  const places = useRef(new Map<string, { x: number; width: number }>())
  const seen = useRef({
    chosen,
    offset: undefined as number | undefined,
    width: 0,
    contentWidth: 0,
    isSwiped: false,
  })

  function reveal(animated: boolean): void {
    const { offset, width, contentWidth, isSwiped } = seen.current
    const place = places.current.get(seen.current.chosen ?? '')
    const hidden = contentWidth - width
    if (!place || !width || hidden <= 0 || isSwiped) return
    // Places count from the left in every language, and a mirrored row begins at its right end.
    const leftmost = leftmostOffset(hidden)
    const start = I18nManager.isRTL ? hidden : 0
    const x = offset === undefined ? start : offset - leftmost
    const scrollTo = (to: number) =>
      scroller.current?.scrollTo({ x: leftmost + Math.min(hidden, Math.max(0, to)), animated })
    if (place.x < x) scrollTo(place.x - NEIGHBOUR)
    else if (place.x + place.width > x + width) scrollTo(place.x + place.width + NEIGHBOUR - width)
  }
  useEffect(() => {
    // Remembered, since the items may be measured only after this. On return to a tab this runs without a new choice.
    if (seen.current.chosen !== chosen) seen.current = { ...seen.current, chosen, isSwiped: false }
    reveal(true)
  }, [chosen])

  return {
    row: {
      ref: scroller,
      scrollEventThrottle: 100,
      // After a swipe only another choice moves the row, and no live figure that changes its width.
      onScrollBeginDrag: () => void (seen.current.isSwiped = true),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        seen.current.offset = nativeEvent.contentOffset.x
      },
      onContentSizeChange: (contentWidth: number) => {
        seen.current.contentWidth = contentWidth
        reveal(false)
      },
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
        seen.current.width = nativeEvent.layout.width
        reveal(false)
      },
    },
    item: (value: string) => ({
      onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
        places.current.set(value, layout)
        if (value === seen.current.chosen) reveal(false)
      },
    }),
  }
}
