import { useCallback, useEffect, useRef } from 'react'
import type {
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewInstance,
} from 'react-native'

/** How much of its neighbour shows beside the chosen one, so that people see that there is more. */
const NEIGHBOUR = 40

/**
 * Keeps the chosen one of a row that scrolls sideways in sight, also when it was chosen elsewhere. `row` belongs to the
 * `ScrollView`, `item(value)` to everything in it.
 */
export function useChosenInSight(chosen: string | undefined) {
  const scroller = useRef<ScrollViewInstance>(null)
  const places = useRef(new Map<string, { x: number; width: number }>())
  const seen = useRef({ x: 0, width: 0 })

  const reveal = useCallback(
    (animated: boolean) => {
      const place = chosen === undefined ? undefined : places.current.get(chosen)
      const { x, width } = seen.current
      if (!place || !width) return
      if (place.x < x) scroller.current?.scrollTo({ x: Math.max(0, place.x - NEIGHBOUR), animated })
      else if (place.x + place.width > x + width)
        scroller.current?.scrollTo({ x: place.x + place.width + NEIGHBOUR - width, animated })
    },
    [chosen],
  )
  useEffect(() => reveal(true), [reveal])

  return {
    row: {
      ref: scroller,
      scrollEventThrottle: 100,
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        seen.current.x = nativeEvent.contentOffset.x
      },
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
        seen.current.width = nativeEvent.layout.width
        reveal(false)
      },
    },
    item: (value: string) => ({
      onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
        places.current.set(value, layout)
        if (value === chosen) reveal(false)
      },
    }),
  }
}
