import { useEffect, type ReactNode } from 'react'
import { Animated } from 'react-native'
import { easeOut, useMotion, useNativeDriver } from '#/core/ui/motion'
import { useReduceMotion } from '#/core/ui/systemSettings'

/** Lets a section rise into its place when it first appears. */
export function Reveal({ delay = 0, children }: { delay?: number; children: ReactNode }) {
  const progress = useMotion(0)
  useEffect(() => {
    Animated.timing(progress, { toValue: 1, duration: 380, delay, easing: easeOut, useNativeDriver }).start()
    // Who leaves before it has arrived finds it in place on return.
    return () => progress.setValue(1)
  }, [progress, delay])
  const reduceMotion = useReduceMotion()
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [reduceMotion ? 0 : 12, 0] })
  return <Animated.View style={{ opacity: progress, transform: [{ translateY }] }}>{children}</Animated.View>
}
