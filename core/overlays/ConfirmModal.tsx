/*
 * Asks for a yes or no in a card above a deep shade, with the opener holding all the state.
 * `visible` shows the dialog, a press calls `onConfirm` or `onClose`, and the opener answers by
 * changing `loading` or `visible`. While `loading` is set each way out is shut: both buttons are
 * disabled, and the shade and the system's back go through a guard.
 */
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { Path, Svg } from 'react-native-svg'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { Overlay } from './Overlay'
import { Shade } from './Shade'

type ConfirmVariant = 'primary' | 'danger'

interface ConfirmModalProps {
  visible: boolean
  onClose: () => void
  /**
   * Runs on each press while `loading` is false, so the opener should set `loading` as soon as a
   * slow action starts.
   */
  onConfirm: () => void
  title: string
  message: string
  /**
   * Also the button's name for screen readers, which stays when the spinner has taken the place of
   * the text.
   */
  confirmText?: string
  cancelText?: string
  confirmVariant?: ConfirmVariant
  /** While its action runs the dialog can't be closed. */
  loading?: boolean
  /**
   * Without one the badge shows the warning sign; there is no way to have none.
   */
  icon?: 'reverse' | 'close' | 'warning'
}

/** Asks before a risky action. It never closes by itself: its opener hides it when the action has ended. */
export function ConfirmModal({
  visible,
  onClose,
  onConfirm,
  title,
  message,
  confirmText = 'Confirm',
  cancelText = 'Cancel',
  confirmVariant = 'primary',
  loading = false,
  icon,
}: ConfirmModalProps) {
  // Leaves 24 points on either side, up to a width of 360: a window of 320 gives 272, and from 408
  // on the card stops growing.
  const width = Math.min(useWindowDimensions().width - 48, 360)
  const { top, bottom } = useInsets()
  // For the shade and the system's back, which have no `disabled` of their own. The cancel button
  // has one, and so calls `onClose` directly.
  const leave = () => {
    if (!loading) onClose()
  }
  // The centring view lies over the whole shade. `box-none` lets taps beside the card fall through
  // to it; without that a tap there would not close the dialog.
  return (
    <Overlay visible={visible} onRequestClose={leave} label={title}>
      <Shade deep onPress={leave} />
      <View
        pointerEvents="box-none"
        style={[styles.centre, { paddingTop: top + spacing.md, paddingBottom: bottom + spacing.md }]}
      >
        <View style={[styles.card, { width }]}>
          <IconBadge icon={icon} variant={confirmVariant} />
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <ScrollView style={styles.scroll}>
            <Text style={styles.message}>{message}</Text>
          </ScrollView>
          <View style={styles.buttons}>
            <Pressable
              role="button"
              aria-label={cancelText}
              disabled={loading}
              onPress={onClose}
              style={fades([styles.button, styles.cancel])}
            >
              <Text style={styles.cancelText}>{cancelText}</Text>
            </Pressable>
            <Pressable
              role="button"
              aria-label={confirmText}
              aria-busy={loading}
              disabled={loading}
              onPress={onConfirm}
              style={fades([
                styles.button,
                styles.confirm,
                confirmVariant === 'danger' && styles.danger,
                loading && styles.loading,
              ])}
            >
              {loading ? (
                <ActivityIndicator aria-hidden size="small" color={colors.onBrand} />
              ) : (
                <Text style={styles.confirmText}>{confirmText}</Text>
              )}
            </Pressable>
          </View>
        </View>
      </View>
    </Overlay>
  )
}

/**
 * Outlines for a 24 by 24 view box, drawn as strokes without a fill. The `h.01` at the end of the
 * warning sign is a line of almost no length, which the round line caps turn into a dot.
 */
const glyphs = {
  reverse: 'M4 8h15M15.5 4.5L19 8l-3.5 3.5M20 16H5M8.5 12.5L5 16l3.5 3.5',
  close: 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM9 9l6 6M15 9l-6 6',
  warning: 'M12 4L2.8 19.5a.6.6 0 0 0 .5.9h17.4a.6.6 0 0 0 .5-.9ZM12 10v4.5M12 17.3h.01',
}

/**
 * The variant sets the colour and `icon` the drawing, independently of each other. It accepts any
 * key of `glyphs`, while `ConfirmModalProps` lists its names separately, so a new drawing has to
 * be added there too.
 */
export function IconBadge({ icon, variant }: { icon?: keyof typeof glyphs; variant: ConfirmVariant }) {
  const danger = variant === 'danger'
  return (
    <View style={[styles.badge, danger && styles.dangerBadge]}>
      <Svg
        width={24}
        height={24}
        viewBox="0 0 24 24"
        fill="none"
        stroke={danger ? colors.red : colors.brand}
        strokeWidth={2}
        strokeLinecap="round"
        strokeLinejoin="round"
      >
        <Path d={glyphs[icon ?? 'warning']} />
      </Svg>
    </View>
  )
}

/**
 * Order matters where these are combined: `danger` comes after `confirm` and replaces its
 * background. The confirm button gets 1.2 shares of the row to the cancel button's 1, so 220
 * points split into 120 and 100.
 */
const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: {
    maxHeight: '100%',
    alignItems: 'center',
    padding: spacing.xl,
    backgroundColor: colors.card,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: colors.border,
  },
  badge: {
    width: 54,
    height: 54,
    borderRadius: 27,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 214, 143, 0.12)',
    borderColor: 'rgba(0, 214, 143, 0.28)',
  },
  dangerBadge: { backgroundColor: 'rgba(245, 71, 93, 0.12)', borderColor: 'rgba(245, 71, 93, 0.28)' },
  title: {
    marginTop: spacing.lg,
    color: colors.text,
    fontSize: 18,
    fontFamily: type.heading,
    textAlign: 'center',
  },
  scroll: { flexGrow: 0, flexShrink: 1, marginTop: spacing.sm },
  message: { color: colors.textSecondary, fontSize: 14, lineHeight: 20, textAlign: 'center' },
  buttons: { flexDirection: 'row', alignSelf: 'stretch', gap: spacing.md, marginTop: spacing.xl },
  button: {
    minHeight: 46,
    paddingHorizontal: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  cancel: { flex: 1, backgroundColor: colors.surface, borderWidth: 1, borderColor: colors.border },
  cancelText: { color: colors.textSecondary, fontSize: 14, fontWeight: '600', textAlign: 'center' },
  confirm: { flex: 1.2, backgroundColor: colors.brand },
  danger: { backgroundColor: colors.red },
  confirmText: { color: colors.onBrand, fontSize: 14, fontWeight: '700', textAlign: 'center' },
  loading: { opacity: 0.7 },
})
