import { useEffect, type ReactNode } from 'react'
import { Animated, type StyleProp, type ViewStyle } from 'react-native'
import { easeOut, useMotion, useNativeDriver } from '#/core/ui/motion'
import { useReduceMotion } from '#/core/ui/systemSettings'

interface RevealProps {
  /** Its place among the panels, which come in one after another. */
  index?: number
  children?: ReactNode
  style?: StyleProp<ViewStyle>
}

const RISE = 14

export function Reveal({ index = 0, children, style }: RevealProps) {
  const shown = useMotion(0)
  const still = useReduceMotion()
  useEffect(() => {
    if (still) {
      shown.setValue(1)
      return undefined
    }
    const entrance = Animated.timing(shown, {
      toValue: 1,
      duration: 460,
      delay: 60 + 80 * index,
      easing: easeOut,
      useNativeDriver,
    })
    entrance.start()
    return () => entrance.stop()
  }, [shown, still, index])
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [RISE, 0] })
  return (
    <Animated.View style={[style, { opacity: shown, transform: [{ translateY }] }]}>{children}</Animated.View>
  )
}
