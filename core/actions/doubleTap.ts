/**
 * Two taps this close together are one gesture: an exchange that is quick has answered the first before the second comes.
 */
const GESTURE_SINCE_PRESS_MS = 300
/** A user who taps again because nothing seemed to happen may do so just after the answer. */
const ECHO_SINCE_ANSWER_MS = 1000
/** For one-tap orders, pressed in series: this long after the answer, the user has seen it and means the next order. */
const SEEN_SINCE_ANSWER_MS = 500

let last = { key: '', content: '', pressedAt: 0, answeredAt: -Infinity }

export const isSameGesture = (key: string): boolean =>
  last.key === key && performance.now() - last.pressedAt < GESTURE_SINCE_PRESS_MS

/** Whether the last press was of this action, and has just succeeded. With `content`: and sent the same. */
export const isJustDone = (key: string, content = last.content, inSeries = false): boolean =>
  last.key === key &&
  last.content === content &&
  performance.now() - last.answeredAt < (inSeries ? SEEN_SINCE_ANSWER_MS : ECHO_SINCE_ANSWER_MS)

/** Returns a function that wipes `content` a moment later: it may hold a password. */
export function rememberPress(key: string, content: string): () => void {
  const press = { key, content, pressedAt: performance.now(), answeredAt: -Infinity }
  last = press
  return () => void setTimeout(() => (press.content = ''), ECHO_SINCE_ANSWER_MS)
}

export function rememberSuccess(key: string): void {
  if (last.key === key) last.answeredAt = performance.now()
}
