import { useEffect, useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { create } from 'zustand'

const REST_MS = 300
/** What opens fades in first: a user who taps again, since nothing seemed to happen, would press what appears there. */
const OPENED_MS = 550

/** How often the app itself has moved on, as to the order that was just made. */
export const useMoves = create(() => 0)
export const countMove = (): void => useMoves.setState((moves) => moves + 1, true)

interface TouchRestProps {
  /** What lies on top. */
  top: string | undefined
  /**
   * When it has grown, touches rest longer after a change of `top`: the user has to see first what opened, or where the
   * app has moved on to. When it is above 0 from the start, they rest from the start.
   */
  depth?: number
  /** Screens. They refuse touches themselves, since Android may hand a tap to what was drawn before the cover came. */
  children?: ReactNode
}

/**
 * Stands over what can be touched, and takes all touches for a moment after what lies on top has changed.
 * The second tap of a double tap must not press "Buy" below a question that has just closed.
 */
export function TouchRest({ top, depth = 0, children }: TouchRestProps) {
  const [seen, setSeen] = useState({ top, depth })
  const [rest, setRest] = useState(depth > 0 ? OPENED_MS : 0)
  if (seen.top !== top) {
    setSeen({ top, depth })
    setRest(depth > seen.depth ? OPENED_MS : REST_MS)
  }
  useEffect(() => {
    if (rest === 0) return undefined
    const end = setTimeout(() => setRest(0), rest)
    return () => clearTimeout(end)
  }, [rest, seen])
  const cover = rest > 0 && <View aria-hidden collapsable={false} style={StyleSheet.absoluteFill} />
  if (!children) return cover
  return (
    <View style={styles.around} onStartShouldSetResponderCapture={() => rest > 0}>
      {children}
      {cover}
    </View>
  )
}

const styles = StyleSheet.create({ around: { flex: 1 } })
