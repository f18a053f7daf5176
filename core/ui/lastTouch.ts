import type { GestureResponderEvent } from 'react-native'

/** A tap has ended by then. What is pressed later comes from a keyboard or a screen reader. */
const TAP_MS = 700

let touchedAt: number | undefined
let forget: ReturnType<typeof setTimeout> | undefined

export function noteTouch({ nativeEvent }: GestureResponderEvent): void {
  touchedAt = nativeEvent.timestamp
  clearTimeout(forget)
  forget = setTimeout(() => (touchedAt = undefined), TAP_MS)
}

/**
 * When the finger came down for the press of now: a busy phone hands touches over late. On the clock of `performance.now`,
 * which counts from the phone's start, as the times of touches do.
 */
export const pressTime = (): number => touchedAt ?? performance.now()
