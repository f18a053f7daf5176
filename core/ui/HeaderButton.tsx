/*
 * Draws icon buttons for a screen's header and the row that holds them. The caller passes the icon
 * as a component, not as an element, so that size and colour are set here and stay alike across
 * buttons.
 */
import type { ComponentType, ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import type { IconProps } from '#/core/icons/icons'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from './fades'

interface HeaderButtonProps {
  Icon: ComponentType<IconProps>
  /**
   * Not drawn anywhere: it is the sole name a screen reader has for the icon.
   */
  label: string
  role?: 'link' | 'button'
  /**
   * Blocks the press and dims the icon to 0.4.
   */
  disabled?: boolean
  onPress: () => void
}

/** An icon: several fit beside a screen's title in every language, where words would take its place. */
export const HeaderButton = ({ Icon, label, role = 'button', disabled, onPress }: HeaderButtonProps) => (
  <Pressable
    role={role}
    aria-label={label}
    disabled={disabled}
    onPress={onPress}
    style={fades([styles.button, disabled && styles.off])}
  >
    <Icon size={22} color={colors.textSecondary} />
  </Pressable>
)

export const HeaderButtons = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>{children}</View>
)

/**
 * The 22 wide icon sits in a square of 44, which leaves 11 to press on each side without
 * `hitSlop`.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingRight: spacing.xs },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.4 },
})
