import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

const REST_MS = 300

/**
 * Stands over everything that can be touched, and takes all touches for a moment after what lies on top has changed. The
 * second tap of a double tap must not press "Buy" below a question that has just closed.
 */
export function TouchRest({ top }: { top: string | undefined }) {
  const [seen, setSeen] = useState(top)
  const [resting, setResting] = useState(false)
  if (seen !== top) {
    setSeen(top)
    setResting(true)
  }
  useEffect(() => {
    if (!resting) return undefined
    const end = setTimeout(() => setResting(false), REST_MS)
    return () => clearTimeout(end)
  }, [resting, seen])
  return resting && <View aria-hidden collapsable={false} style={StyleSheet.absoluteFill} />
}
