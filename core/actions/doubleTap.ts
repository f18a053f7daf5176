/**
 * Two taps this close together are one gesture: an exchange that is quick has answered the first before the second comes.
 */
const SAME_GESTURE_MS = 300
/** A user who taps again because nothing seemed to happen may do so just after the answer. */
export const ECHO_MS = 1000
/** Who presses this long after the answer has seen it, and means the next order. */
export const SEEN_MS = 500

let last = { key: '', content: '', at: 0, doneAt: -Infinity }

export const isSameGesture = (key: string): boolean =>
  last.key === key && performance.now() - last.at < SAME_GESTURE_MS

/** Whether the last press was of this action, and has just succeeded. With `content`: and sent the same. */
export const isJustDone = (key: string, content = last.content, echoMs = ECHO_MS): boolean =>
  last.key === key && last.content === content && performance.now() - last.doneAt < echoMs

/** Returns what wipes its content a moment later: it may hold a password. */
export function rememberPress(key: string, content: string): () => void {
  const press = { key, content, at: performance.now(), doneAt: -Infinity }
  last = press
  return () => void setTimeout(() => (press.content = ''), ECHO_MS)
}

export function rememberSuccess(key: string): void {
  if (last.key === key) last.doneAt = performance.now()
}
