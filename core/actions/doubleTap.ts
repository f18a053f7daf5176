import { pressTime } from '#/core/ui/lastTouch'

/**
 * Two taps this close together are one gesture: an exchange that is quick has answered the first before the second comes.
 */
const GESTURE_MS = 300
/** A user who taps again because nothing seemed to happen may do so just after the success has appeared. */
const ECHO_MS = 1000
/** For one-tap orders, pressed in series: this long after it has appeared, the user has read it and means the next order. */
const READ_MS = 500
/** What was sent may hold a password, and is wiped after this time. No finger that came down within `ECHO_MS` is still down. */
const WIPED_MS = 10_000

/** The last press. On a slow phone, what came of it is seen long after the answer: until then `seenAt` is infinite. */
let last = { key: '', content: '', pressedAt: -Infinity, isTold: true, isDone: false, seenAt: -Infinity }

/** Whether this press was made before anybody could see what came of the last one, if that was of the same action. */
export const isSecondTap = (key: string): boolean =>
  last.key === key && (pressTime() < last.seenAt || pressTime() - last.pressedAt < GESTURE_MS)

/** Whether the last press was of this action, and has just succeeded. With `content`: and sent the same. */
export const isJustDone = (key: string, content = last.content, inSeries = false): boolean =>
  last.key === key &&
  last.isDone &&
  last.content === content &&
  pressTime() - last.seenAt < (inSeries ? READ_MS : ECHO_MS)

export function rememberPress(key: string, content: string): void {
  last = { key, content, pressedAt: pressTime(), isTold: false, isDone: false, seenAt: Infinity }
}

/** To be called when the outcome is told. Later calls for the same press change nothing. */
export function rememberOutcome(key: string, isDone: boolean): void {
  const press = last
  if (press.key !== key || press.isTold) return
  press.isTold = true
  press.isDone = isDone
  const see = () => {
    press.seenAt = performance.now()
    setTimeout(() => (press.content = ''), WIPED_MS)
  }
  // React may render the outcome only after the next frame has begun.
  requestAnimationFrame(() => requestAnimationFrame(see))
}
