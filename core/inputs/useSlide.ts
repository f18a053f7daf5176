import { useRef, useState } from 'react'
import type { GestureResponderEvent, LayoutChangeEvent } from 'react-native'

/**
 * A track that follows the finger, also when that leaves it. `onSlide` hears how far along it is, counted from where
 * the scale begins: in right-to-left languages that is the right (`setMirrored`).
 */
export function useSlide(onSlide: (x: number, width: number) => void) {
  const [width, setWidth] = useState(0)
  const [mirrored, setMirrored] = useState(false)
  const touch = useRef({ down: 0, page: 0 })
  const slide = (x: number) => onSlide(mirrored ? width - x : x, width)
  return {
    width,
    setMirrored,
    track: {
      // Android tells the new value only with this name of the role.
      accessibilityRole: 'adjustable' as const,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width),
      onStartShouldSetResponder: () => true,
      onMoveShouldSetResponder: () => true,
      onResponderTerminationRequest: () => false,
      onResponderGrant({ nativeEvent }: GestureResponderEvent) {
        touch.current = { down: nativeEvent.locationX, page: nativeEvent.pageX }
        slide(nativeEvent.locationX)
        // Otherwise a list around the slider takes over the touch.
        return true
      },
      onResponderMove: ({ nativeEvent }: GestureResponderEvent) =>
        slide(touch.current.down + nativeEvent.pageX - touch.current.page),
    },
  }
}
