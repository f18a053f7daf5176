import type { ReactNode } from 'react'
import { Animated, StyleSheet } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { useRise } from '#/core/ui/motion'

/** Rises to its place when it first shows, after `delay` milliseconds. */
export function Reveal({ delay = 0, children }: { delay?: number; children: ReactNode }) {
  return <Animated.View style={[styles.block, useRise(16, delay)]}>{children}</Animated.View>
}

const styles = StyleSheet.create({ block: { gap: spacing.md } })
