import type { ReactNode } from 'react'
import { Animated } from 'react-native'
import { useRise } from '#/core/ui/motion'

/** Rises to its place when it first shows, after `delay` milliseconds. */
export function Reveal({ delay = 0, children }: { delay?: number; children: ReactNode }) {
  return <Animated.View style={useRise(16, delay)}>{children}</Animated.View>
}
