import { useEffect, type ReactNode } from 'react'
import { Animated } from 'react-native'
import { easeOut, useMotion, useNativeDriver } from '#/core/ui/motion'
import { useReduceMotion } from '#/core/ui/systemSettings'

/** Further down nobody should wait for what they scroll to. */
const LONGEST_DELAY = 600

/** Rises to its place when it first shows, `delay` milliseconds after the page. */
export function Reveal({ delay = 0, children }: { delay?: number; children: ReactNode }) {
  const still = useReduceMotion()
  const progress = useMotion(0)
  useEffect(() => {
    const rise = Animated.timing(progress, {
      toValue: 1,
      delay: Math.min(delay, LONGEST_DELAY),
      duration: 380,
      easing: easeOut,
      useNativeDriver,
    })
    rise.start()
    return () => rise.stop()
  }, [progress, delay])
  if (still) return children
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [16, 0] })
  return <Animated.View style={{ opacity: progress, transform: [{ translateY }] }}>{children}</Animated.View>
}
