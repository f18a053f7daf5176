/*
 * Plays a short animation of a trophy card once on mounting, then tells its owner through
 * `onDone`. It does not hide itself: the owner has to unmount it, and playing it again takes a
 * fresh mount, for example under a new `key`.
 */
import { useEffect, useEffectEvent } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { IconTrophy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { useMotion, useNativeDriver } from '#/core/ui/motion'
import { Title } from '#/core/ui/text'
import { GlyphConfetti } from './glyphs'

/** Shows for a moment, over a page that can be used meanwhile. */
export function ClaimCelebration({ onDone }: { onDone: () => void }) {
  const { t } = useTranslation()
  const size = useMotion(0.4)
  const light = useMotion(0)
  // Calls the latest `onDone` without making it a dependency of the effect. An owner that passes a
  // new arrow function on each render would otherwise restart the animation every time.
  const end = useEffectEvent(onDone)
  useEffect(() => {
    const grow = { friction: 5, tension: 80, useNativeDriver }
    // The card springs up from 0.4 of its size while fading in, stays for 900 ms once both have
    // settled, then fades out in 260 ms.
    const motion = Animated.sequence([
      Animated.parallel([
        Animated.spring(size, { toValue: 1, ...grow }),
        Animated.timing(light, { toValue: 1, duration: 200, useNativeDriver }),
      ]),
      Animated.delay(900),
      Animated.timing(light, { toValue: 0, duration: 260, useNativeDriver }),
    ])
    // Stopping the animation also runs this callback, with `finished` false. Without the check, a
    // celebration replaced by a newer one would report its end and take the newer one down with
    // it.
    motion.start(({ finished }) => {
      if (finished) end()
    })
    return () => motion.stop()
  }, [size, light])
  return (
    <View pointerEvents="none" style={styles.over}>
      <Animated.View
        role="status"
        aria-live="polite"
        style={[styles.card, { opacity: light, transform: [{ scale: size }] }]}
      >
        <IconTrophy size={64} color={colors.gold} />
        <View style={styles.mark}>
          <GlyphConfetti size={24} color={colors.green} />
        </View>
        <Title>{t('rewards.nice')}</Title>
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  over: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  card: {
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.xl,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: colors.gold,
    backgroundColor: colors.card,
  },
  mark: { position: 'absolute', top: spacing.md, right: spacing.md },
})
