import type { GestureResponderEvent } from 'react-native'

/** Most taps have ended by then. What is pressed after a touch has ended comes from a keyboard or a screen reader. */
const TAP_MS = 700
/** A finger that is down for longer doesn't press: a hand rests on the screen, or Android never told the touch's end. */
const LONGEST_TAP_MS = 10_000

let touchedAt: number | undefined
let forget: ReturnType<typeof setInterval> | undefined

export function noteTouch({ nativeEvent, touchHistory }: GestureResponderEvent): void {
  // Another finger has come down beside the first, with which the press began.
  if (touchHistory.numberActiveTouches > 1) return
  touchedAt = nativeEvent.timestamp
  clearInterval(forget)
  forget = setInterval(() => {
    // A slow finger is still down. `onTouchEnd` isn't heard if what was touched has gone meanwhile.
    const age = performance.now() - nativeEvent.timestamp
    if (touchHistory.numberActiveTouches > 0 && age < LONGEST_TAP_MS) return
    touchedAt = undefined
    clearInterval(forget)
  }, TAP_MS)
}

/**
 * When the finger came down for the press of now: a busy phone hands touches over late. On the clock of `performance.now`,
 * which counts from the phone's start, as the times of touches do.
 */
export const pressTime = (): number => touchedAt ?? performance.now()
