import { useState } from 'react'
import { Animated, Platform, type ViewStyle } from 'react-native'

/** Animations run on the phone's own animation thread; a browser has none, and would say so in its console. */
export const useNativeDriver = Platform.OS !== 'web'

/** One animated number for the life of a component. */
export function useMotion(start: number): Animated.Value {
  return useState(() => new Animated.Value(start))[0]
}

/** Fast at first, then slower: for things that open or close at a touch. */
export const easeOut = (time: number) => 1 - (1 - time) ** 3

/** For elements that are dragged: without it a browser would scroll the page, or go back. */
export const followsFinger = (Platform.OS === 'web' ? { touchAction: 'none' } : {}) as ViewStyle
