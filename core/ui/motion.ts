import { useState } from 'react'
import { Animated, Platform, type ViewStyle } from 'react-native'

/** Animations run on the phone's own animation thread; a browser has none, and would say so in its console. */
export const useNativeDriver = Platform.OS !== 'web'

/** One animated number for the life of a component. */
export function useMotion(start: number): Animated.Value {
  return useState(() => new Animated.Value(start))[0]
}

/** Quick at first, then settling: for things that come or go at a touch. */
export const easeOut = (time: number) => 1 - (1 - time) ** 3

/** For what follows a finger: a browser would scroll the page or leave it at the same gesture. */
export const followsFinger = (Platform.OS === 'web' ? { touchAction: 'none' } : {}) as ViewStyle
