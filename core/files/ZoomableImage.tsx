/*
 * Turns raw touches into a zoom and draws it with animated values, without a React render for each
 * movement. Each gesture is measured against a hold, the state when the number of fingers last
 * changed, and not against the previous event. The functions from zoomRules work out the new zoom,
 * and show confines it to the frame, remembers it and draws it. A release ends the hold and may
 * count as a tap, while a termination ends the hold and nothing more.
 */
import { useRef } from 'react'
import { Animated, Image, StyleSheet, View, type GestureResponderEvent } from 'react-native'
import { easeOut, followsFinger, useMotion, useNativeDriver } from '#/core/ui/motion'
import { pinched, tappedTwice, wholePicture, within, type Point, type Zoom } from './zoomRules'

interface Hold {
  fingers: number
  middle: Point
  spread: number
  /** The zoom when the last finger came or went. */
  zoom: Zoom
}

const DOUBLE_TAP_MS = 300
/** Smaller movements count as a tap. */
const STILL = 8

interface ZoomableImageProps {
  uri: string
  label: string
  keepsAllPixels?: boolean | undefined
}

/** Fills the screen. Two fingers zoom, one moves the zoomed picture, two quick taps zoom in and out. */
export function ZoomableImage({ uri, label, keepsAllPixels = false }: ZoomableImageProps) {
  const scale = useMotion(1)
  const x = useMotion(0)
  const y = useMotion(0)
  // The zoom last asked for, already confined to the frame. During a soft change the animated
  // values are still on their way to it, so calculations start from here and not from them.
  const now = useRef(wholePicture)
  const frame = useRef({ width: 0, height: 0 })
  const hold = useRef<Hold>(undefined)
  const lastTap = useRef(0)

  // Every change of zoom passes through here, so what is remembered and what is drawn get the same
  // confined values.
  function show(zoom: Zoom, softly = false): void {
    now.current = within(zoom, frame.current)
    const values = [
      [scale, now.current.scale],
      [x, now.current.x],
      [y, now.current.y],
    ] as const
    for (const [value, toValue] of values)
      if (softly) Animated.timing(value, { toValue, duration: 200, easing: easeOut, useNativeDriver }).start()
      else value.setValue(toValue)
  }

  // Serves the grant as well as the moves: at a grant there is no hold yet, so one is made and the
  // picture stays where it is. With two fingers 100 apart at the hold and 150 apart now, the ratio
  // is 1.5, applied to the zoom kept in the hold.
  function move({ nativeEvent }: GestureResponderEvent): void {
    const touch = readTouch(nativeEvent.touches, frame.current)
    // Another finger came or went: what follows counts from here.
    if (hold.current?.fingers !== touch.fingers) hold.current = { ...touch, zoom: now.current }
    const { zoom, middle, spread } = hold.current
    show(pinched(zoom, middle, touch.middle, touch.spread / spread))
  }

  function release({ nativeEvent }: GestureResponderEvent): void {
    // At the release no finger is left in the list of touches, so the place comes from the event
    // itself.
    const { middle } = readTouch([nativeEvent], frame.current)
    const start = hold.current
    hold.current = undefined
    // The distance runs from the start of the hold to the release. A movement by (3, 4) is 5 long
    // and still a tap; one by (8, 0) is not, as 8 is no longer below STILL.
    const tapped =
      start?.fingers === 1 && Math.hypot(middle.x - start.middle.x, middle.y - start.middle.y) < STILL
    const again = tapped && nativeEvent.timestamp - lastTap.current < DOUBLE_TAP_MS
    // A double tap clears the time, so a third quick tap starts a new pair. With taps at 1000,
    // 1200 and 1400 ms, the second zooms and the third counts as a first one.
    lastTap.current = tapped && !again ? nativeEvent.timestamp : 0
    if (again) show(tappedTwice(now.current, middle), true)
  }

  return (
    <View
      style={[styles.frame, followsFinger]}
      onLayout={({ nativeEvent }) => void (frame.current = nativeEvent.layout)}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={move}
      onResponderMove={move}
      onResponderRelease={release}
      // A swipe home or back cuts a drag short.
      onResponderTerminate={() => void (hold.current = undefined)}
    >
      <Animated.View style={[styles.frame, { transform: [{ translateX: x }, { translateY: y }, { scale }] }]}>
        <Image
          source={{ uri }}
          role="img"
          alt={label}
          aria-label={label}
          resizeMode="contain"
          resizeMethod={keepsAllPixels ? 'none' : 'auto'}
          style={styles.frame}
        />
      </Animated.View>
    </View>
  )
}

type Finger = Pick<GestureResponderEvent['nativeEvent'], 'pageX' | 'pageY'>

/** Where the fingers are, measured from the middle of the screen. */
function readTouch(touches: readonly Finger[], { width, height }: { width: number; height: number }) {
  // With one finger, second is the same point as first, so the middle is the finger itself. Page
  // coordinates fit this sum as long as the frame begins at the page's top left corner.
  const [first, second = first] = touches.map(({ pageX, pageY }) => ({
    x: pageX - width / 2,
    y: pageY - height / 2,
  }))
  if (!first || !second) return { fingers: 0, middle: { x: 0, y: 0 }, spread: 1 }
  // The spread is used as a divisor in move, so a distance of 0, as with one finger, becomes 1.
  // One finger thus keeps the ratio at 1 and moves the picture without zooming it.
  return {
    fingers: touches.length,
    middle: { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2 },
    spread: Math.hypot(first.x - second.x, first.y - second.y) || 1,
  }
}

const styles = StyleSheet.create({ frame: { flex: 1 } })
