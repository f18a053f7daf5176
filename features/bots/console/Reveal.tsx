import type { ReactNode } from 'react'
import { Animated, type StyleProp, type ViewStyle } from 'react-native'
import { useRise } from '#/core/ui/motion'

interface RevealProps {
  /** The place among the panels, which appear one after another. */
  index?: number
  children: ReactNode
  style?: StyleProp<ViewStyle>
}

export function Reveal({ index = 0, children, style }: RevealProps) {
  return <Animated.View style={[style, useRise(14, 60 + 80 * index, 460)]}>{children}</Animated.View>
}
