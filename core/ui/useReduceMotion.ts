import { useEffect, useState } from 'react'
import { AccessibilityInfo } from 'react-native'

/** True while the system is set to less motion; false until that is known. */
export function useReduceMotion(): boolean {
  const [reduced, setReduced] = useState(false)
  useEffect(() => {
    let shown = true
    AccessibilityInfo.isReduceMotionEnabled().then(
      (on) => shown && setReduced(on),
      () => {},
    )
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', setReduced)
    return () => {
      shown = false
      subscription.remove()
    }
  }, [])
  return reduced
}
