/*
 * Draws a round icon button that only reports its press through `onPress`; the exchange itself is
 * up to the caller.
 */
import { Pressable, StyleSheet } from 'react-native'
import { IconTransfer } from '#/core/icons/icons'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'

/** Stands between two choices and exchanges them. */
export const SwapButton = ({ name, onPress }: { name: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={name} hitSlop={6} onPress={onPress} style={fades(styles.swap)}>
    <IconTransfer size={20} color={colors.green} />
  </Pressable>
)

/**
 * The radius is half of 40, which makes a circle, so the quarter turn shows only in the icon. The
 * negative margin draws what follows closer.
 */
const styles = StyleSheet.create({
  swap: {
    alignSelf: 'center',
    width: 40,
    height: 40,
    marginBottom: -spacing.sm,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    alignItems: 'center',
    justifyContent: 'center',
    transform: [{ rotate: '90deg' }],
  },
})
