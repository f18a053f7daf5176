/*
 * Draws the current notice from the toast store and takes it through its life: it springs in, is
 * marked as read, fades out and is cleared. One animated value drives both opacity and position.
 * The store is cleared when a fade has run to its end, whether time or a tap began it, so the
 * notice stays mounted while it fades.
 */
import { useEffect } from 'react'
import { Animated, Pressable, StyleSheet, View } from 'react-native'
import { Path, Svg } from 'react-native-svg'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Disc } from '#/core/ui/layout'
import { useMotion, useNativeDriver } from '#/core/ui/motion'
import { Text } from '#/core/ui/text'
import { useToast, type Toast, type ToastKind } from '#/core/ui/toast'
import { useFadeOut } from '#/core/ui/useFadeOut'
import { useInsets } from '#/core/ui/useInsets'

/**
 * Used when a notice brings no time of its own. It counts from the same start as READ_MS, not
 * after it: by default, a notice stands for another 1100 ms once it may be replaced.
 */
const SHOWN_MS = 2600
/** Enough to read two lines: then another notice may take its place. */
const READ_MS = 1500

/** Shows the notice in the app's one slot, above everything else. */
export function ToastHost() {
  const toast = useToast((state) => state.current)
  const { top } = useInsets()
  const shown = useMotion(0)
  useFadeOut(toast, READ_MS, () => useToast.getState().markRead())
  useFadeOut(toast, toast?.milliseconds ?? SHOWN_MS, () => toast && fade(shown, toast, 200))

  useEffect(() => {
    // Starting the spring stops a fade still running on the same value. If the notice before was
    // fully shown, the value is already 1 and the new words appear without sliding in.
    if (toast) Animated.spring(shown, { toValue: 1, friction: 8, tension: 80, useNativeDriver }).start()
  }, [toast, shown])

  // Must stay below the hooks, which have to run on every render, with or without a notice.
  if (!toast) return null
  const color = kindColors[toast.kind]
  // Half shown means 5 above its place. The range isn't clamped, so a spring that overshoots to
  // 1.1 puts the card 1 below it for a moment.
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [-10, 0] })
  return (
    <View pointerEvents="box-none" style={[styles.place, { top: top + 64 }]}>
      <Animated.View style={[styles.mover, { opacity: shown, transform: [{ translateY }] }]}>
        <Pressable
          role="alert"
          aria-live={toast.kind === 'error' ? 'assertive' : 'polite'}
          onPress={() => fade(shown, toast, 160)}
          style={[styles.card, { borderColor: color }]}
        >
          <ToastIcon kind={toast.kind} />
          <Text numberOfLines={2} style={styles.message}>
            {toast.message}
          </Text>
        </Pressable>
      </Animated.View>
    </View>
  )
}

/** A newer notice cuts the fade short and keeps the slot. */
function fade(shown: Animated.Value, toast: Toast, duration: number): void {
  Animated.timing(shown, { toValue: 0, duration, useNativeDriver }).start(({ finished }) => {
    const { current, clear } = useToast.getState()
    // An interrupted fade reports finished as false. The id covers a newer notice that reached the
    // store before its spring could stop this fade: without the check, it would be cleared unseen.
    if (finished && current?.id === toast.id) clear()
  })
}

const kindColors: Record<ToastKind, string> = { success: colors.green, error: colors.red, info: colors.blue }
/**
 * Drawn on a grid of 20 by 20. The segments of length .01 show as dots thanks to the round line
 * caps in ToastIcon.
 */
const glyphs: Record<ToastKind, string> = {
  success: 'M5 10.5l3.5 3.5l7-7.5',
  error: 'M10 4.5v7M10 15.5h.01',
  info: 'M10 9v6.5M10 5h.01',
}

/**
 * The grid of 20 is scaled to 14, so the stroke of 2.8 comes out about 2 wide.
 */
export function ToastIcon({ kind }: { kind: ToastKind }) {
  return (
    <Disc size={22} color={kindColors[kind]}>
      <Svg width={14} height={14} viewBox="0 0 20 20" fill="none">
        <Path
          d={glyphs[kind]}
          stroke={colors.onBrand}
          strokeWidth={2.8}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </Svg>
    </Disc>
  )
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    left: spacing.lg,
    right: spacing.lg,
    zIndex: 9999,
    elevation: 9999,
    alignItems: 'center',
  },
  // Without this, Yoga makes it wider than its place when the text wraps.
  mover: { maxWidth: '100%' },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    maxWidth: 420,
    minHeight: 44,
    paddingVertical: 10,
    paddingHorizontal: spacing.md,
    backgroundColor: colors.card,
    borderRadius: radius.lg,
    borderWidth: 1,
    boxShadow: '0 6px 18px rgba(0, 0, 0, 0.28)',
    // As in `FloatingOutcome`.
    userSelect: 'text',
  },
  message: { flexShrink: 1, color: colors.text, fontSize: 13, fontWeight: '600' },
})
