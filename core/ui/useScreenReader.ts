/*
 * Asks once whether a screen reader is on, then follows its changes; on the web the answer stays
 * false.
 */
import { useEffect, useState } from 'react'
import { AccessibilityInfo, Platform } from 'react-native'

/** True while the phone reads its screen aloud. A browser doesn't tell. */
export function useScreenReader(): boolean {
  const [reading, setReading] = useState(false)
  useEffect(() => {
    if (Platform.OS === 'web') return undefined
    let shown = true
    // This answer may come after the cleanup, when `shown` drops it; a failed one leaves `reading`
    // as it was.
    AccessibilityInfo.isScreenReaderEnabled().then(
      (on) => shown && setReading(on),
      () => {},
    )
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', setReading)
    return () => {
      shown = false
      subscription.remove()
    }
  }, [])
  return reading
}
