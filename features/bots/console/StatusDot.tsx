/*
 * Shows a round dot in the colour of a tone, with an optional sign that its subject is live. That
 * sign is a copy of the dot that swells and fades in a loop, or a still ring when the system asks
 * for less motion. Both are positioned absolutely behind the dot, so the component takes up `size`
 * by `size` either way.
 */
import { useEffect } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { useMotion, useNativeDriver } from '#/core/ui/motion'
import { useReduceMotion } from '#/core/ui/systemSettings'
import { ccToneColor, type CcTone } from './palette'

interface StatusDotProps {
  tone: CcTone
  /** Pulses, or has a ring where the system asks for less motion. */
  live?: boolean
  size?: number
}

export function StatusDot({ tone, live = false, size = 8 }: StatusDotProps) {
  const still = useReduceMotion()
  const color = ccToneColor(tone)
  // `Pulse` gets the same style and so starts at the dot's exact size.
  const dot = { width: size, height: size, borderRadius: size / 2, backgroundColor: color }
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      {live && !still && <Pulse dot={dot} />}
      {live && still && (
        <View
          style={[
            styles.ring,
            { width: size * 2, height: size * 2, borderRadius: size, borderColor: color },
            { left: -size / 2, top: -size / 2 },
          ]}
        />
      )}
      <View style={dot} />
    </View>
  )
}

const CYCLE_MS = 1600

function Pulse({ dot }: { dot: object }) {
  const run = useMotion(0)
  useEffect(() => {
    const beat = Animated.loop(
      Animated.timing(run, {
        toValue: 1,
        duration: CYCLE_MS,
        easing: Easing.out(Easing.ease),
        useNativeDriver,
      }),
    )
    beat.start()
    // The loop has no end of its own, so it must be stopped on unmount.
    return () => beat.stop()
  }, [run])
  // Invisible at both ends of a cycle, which hides the jump from scale 2.6 back to 1.
  const opacity = run.interpolate({ inputRange: [0, 0.15, 1], outputRange: [0, 0.5, 0] })
  const scale = run.interpolate({ inputRange: [0, 1], outputRange: [1, 2.6] })
  return <Animated.View style={[styles.pulse, dot, { opacity, transform: [{ scale }] }]} />
}

const styles = StyleSheet.create({
  pulse: { position: 'absolute' },
  ring: { position: 'absolute', borderWidth: 1, opacity: 0.4 },
})
