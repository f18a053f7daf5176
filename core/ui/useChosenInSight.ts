import { useEffect, useRef } from 'react'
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
  const seen = useRef({ chosen, x: 0, width: 0 })

  function reveal(animated: boolean): void {
    const { x, width } = seen.current
    const place = places.current.get(seen.current.chosen ?? '')
    if (!place || !width) return
    if (place.x < x) scroller.current?.scrollTo({ x: Math.max(0, place.x - NEIGHBOUR), animated })
    else if (place.x + place.width > x + width)
      scroller.current?.scrollTo({ x: place.x + place.width + NEIGHBOUR - width, animated })
  }
  useEffect(() => {
    // Remembered, since the items may be measured only after this.
    seen.current.chosen = chosen
    reveal(true)
  }, [chosen])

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
        if (value === seen.current.chosen) reveal(false)
      },
    }),
  }
}
