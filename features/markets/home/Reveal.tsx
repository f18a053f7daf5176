import type { ReactNode } from 'react'
import { Animated } from 'react-native'
import { useRise } from '#/core/ui/motion'

/** Lets a section rise into its place when it first appears. */
export function Reveal({ delay = 0, children }: { delay?: number; children: ReactNode }) {
  return <Animated.View style={useRise(12, delay)}>{children}</Animated.View>
}
