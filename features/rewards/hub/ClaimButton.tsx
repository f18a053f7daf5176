/*
 * Draws the gold button for claiming a reward, with an optional pulsing light behind it. The
 * button holds no state of its own: the caller says through `claiming` when a claim is under way,
 * and that one flag swaps the label, dims the button and blocks further presses. The light runs
 * its own animation, apart from the claim.
 */
import { useEffect } from 'react'
import { Animated, Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { useMotion, useNativeDriver } from '#/core/ui/motion'
import { useReduceMotion } from '#/core/ui/systemSettings'
import { Text } from '#/core/ui/text'
import { GlyphConfetti } from './glyphs'

interface ClaimButtonProps {
  title: string
  /** The name for screen readers, where the title alone says too little. */
  name?: string
  /**
   * While true, the button is disabled, so a second press cannot start another claim; `name` also
   * gives way to the busy text for screen readers.
   */
  claiming: boolean
  onPress: () => void
  glows?: boolean
}

export function ClaimButton({ title, name, claiming, onPress, glows = false }: ClaimButtonProps) {
  const { t } = useTranslation()
  const label = claiming ? t('earn.rewards.claiming') : title
  return (
    <View>
      {glows && <Glow />}
      <Pressable
        role="button"
        aria-label={claiming ? label : (name ?? label)}
        aria-busy={claiming}
        disabled={claiming}
        onPress={onPress}
        style={({ pressed }) => [styles.button, pressed && styles.pressed, claiming && styles.claiming]}
      >
        <GlyphConfetti size={18} color={colors.black} />
        <Text numberOfLines={1} style={styles.label}>
          {label}
        </Text>
      </Pressable>
    </View>
  )
}

/**
 * Must come before the button among its siblings, since later ones are painted on top. It reaches
 * 3 points past the button on each side, so just its rim shows.
 */
function Glow() {
  const still = useReduceMotion()
  const light = useMotion(0.25)
  // One round goes from 0.25 up to 0.6 and back, 1100 ms each way. Ending where it began lets the
  // loop repeat without a jump. With reduced motion no loop is started, and the cleanup stops a
  // running one when that setting changes or the button goes away.
  useEffect(() => {
    if (still) return undefined
    const to = (toValue: number) => Animated.timing(light, { toValue, duration: 1100, useNativeDriver })
    const pulse = Animated.loop(Animated.sequence([to(0.6), to(0.25)]))
    pulse.start()
    return () => pulse.stop()
  }, [light, still])
  return <Animated.View aria-hidden style={[styles.glow, { opacity: light }]} />
}

const GOLD = '#f0b90b'
const styles = StyleSheet.create({
  button: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.md,
    backgroundColor: GOLD,
  },
  pressed: { opacity: 0.85 },
  claiming: { opacity: 0.7 },
  label: { color: colors.black, fontFamily: type.sansBold, fontSize: 14 },
  glow: {
    position: 'absolute',
    top: -3,
    bottom: -3,
    left: -3,
    right: -3,
    borderRadius: radius.lg,
    backgroundColor: GOLD,
  },
})
