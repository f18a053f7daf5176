import { useEffect, useState } from 'react'
import { Animated, Platform, type ViewStyle } from 'react-native'
import { useReduceMotion } from './systemSettings'

/** A phone runs animations natively, apart from JavaScript. A browser can't, and would get a warning in its console. */
export const useNativeDriver = Platform.OS !== 'web'

/** One animated number for the life of a component. */
export function useMotion(start: number): Animated.Value {
  return useState(() => new Animated.Value(start))[0]
}

/** Fast at first, then slower: for things that open or close at a touch. */
export const easeOut = (time: number) => 1 - (1 - time) ** 3

/** Rows further down would wait longer than this, though the user may have scrolled to them by then. */
const LONGEST_DELAY_MS = 600

/** For an `Animated.View` that fades in and rises to its place when it first shows, after `wait` milliseconds. */
export function useRise(from: number, wait: number, duration = 380) {
  const delay = Math.min(wait, LONGEST_DELAY_MS)
  const shown = useMotion(0)
  const still = useReduceMotion()
  useEffect(() => {
    if (still) shown.setValue(1)
    else Animated.timing(shown, { toValue: 1, delay, duration, easing: easeOut, useNativeDriver }).start()
    // A tab that is left during the animation shows the view in its final place on return.
    return () => shown.setValue(1)
  }, [shown, still, delay, duration])
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [from, 0] })
  return { opacity: shown, transform: [{ translateY }] }
}

/** For elements that are dragged: without it a browser would scroll the page, or go back. */
export const followsFinger = (Platform.OS === 'web' ? { touchAction: 'none' } : {}) as ViewStyle
