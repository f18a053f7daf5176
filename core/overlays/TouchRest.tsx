import { useEffect, useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { create } from 'zustand'

const REST_MS = 300
/**
 * What opens takes a moment to fade in. A user who saw nothing happen and taps once more would press a button that has
 * only just come into that place.
 */
const OPENED_MS = 550

/** How often the app itself has moved on, as to the order that was just made. */
export const useMoves = create(() => 0)
export const countMove = (): void => useMoves.setState((moves) => moves + 1, true)

interface TouchRestProps {
  /** What lies on top, or the order of rows that are pressed without a question. */
  top: string | undefined
  /**
   * How often something has opened, or the app has moved on by itself. If this has grown when `top` changes, touches
   * rest longer: the user has to see first what came. Above 0 from the start, they rest from the start.
   */
  arrivals?: number
  /** Screens. They refuse touches themselves, since Android may hand a tap to what was drawn before the cover came. */
  children?: ReactNode
}

/**
 * Stands over what can be touched, and takes all touches for a moment after what lies on top has changed.
 * The second tap of a double tap must not press "Buy" below a question that has just closed.
 */
export function TouchRest({ top, arrivals = 0, children }: TouchRestProps) {
  const [seen, setSeen] = useState({ top, arrivals })
  const [rest, setRest] = useState(arrivals > 0 ? OPENED_MS : 0)
  if (seen.top !== top) {
    setSeen({ top, arrivals })
    setRest(arrivals > seen.arrivals ? OPENED_MS : REST_MS)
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
