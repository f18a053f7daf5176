import type { ReactNode } from 'react'
import { Animated } from 'react-native'
import { useRise } from '#/core/ui/motion'

/** Limits the delay of rows further down, or users who scroll to them would have to wait. */
const LONGEST_DELAY = 600

/** Rises to its place when it first shows, after `delay` milliseconds. */
export function Reveal({ delay = 0, children }: { delay?: number; children: ReactNode }) {
  return <Animated.View style={useRise(16, Math.min(delay, LONGEST_DELAY))}>{children}</Animated.View>
}
