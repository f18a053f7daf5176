import { useEffect, useState } from 'react'
import { AccessibilityInfo, Platform } from 'react-native'

/** False until the system has answered. */
function useSetting(
  read: 'isReduceMotionEnabled' | 'isScreenReaderEnabled',
  event: 'reduceMotionChanged' | 'screenReaderChanged',
): boolean {
  const [on, setOn] = useState(false)
  useEffect(() => {
    let shown = true
    AccessibilityInfo[read]().then(
      (now) => shown && setOn(now),
      () => {},
    )
    const subscription = AccessibilityInfo.addEventListener(event, setOn)
    return () => {
      shown = false
      subscription.remove()
    }
  }, [read, event])
  return on
}

/** True while the system is set to less motion. */
export const useReduceMotion = () => useSetting('isReduceMotionEnabled', 'reduceMotionChanged')

/** True while a screen reader is on. Browsers don't tell, and React Native for Web always says yes. */
export const useScreenReader = () =>
  useSetting('isScreenReaderEnabled', 'screenReaderChanged') && Platform.OS !== 'web'
