import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { IconBackspace } from '#/core/icons/icons'
import { LeftToRight } from '#/core/platform/direction'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { PIN_LENGTH } from './appLock'

interface PinPadProps {
  onDigit(digit: string): void
  onBackspace(): void
  disabled?: boolean
  /** What stands left of the 0; an empty key when left out. */
  bottomLeft?: ReactNode
}

export function PinPad({ onDigit, onBackspace, disabled, bottomLeft }: PinPadProps) {
  const digit = (value: string) => (
    <PadKey key={value} onPress={() => onDigit(value)} disabled={disabled} label={value}>
      <Text style={styles.digit}>{value}</Text>
    </PadKey>
  )
  return (
    <LeftToRight style={styles.pad}>
      <View style={styles.row}>{['1', '2', '3'].map(digit)}</View>
      <View style={styles.row}>{['4', '5', '6'].map(digit)}</View>
      <View style={styles.row}>{['7', '8', '9'].map(digit)}</View>
      <View style={styles.row}>
        {bottomLeft || <PadKey />}
        {digit('0')}
        <PadKey onPress={onBackspace} disabled={disabled} label="backspace">
          <IconBackspace color={colors.textSecondary} />
        </PadKey>
      </View>
    </LeftToRight>
  )
}

interface PadKeyProps {
  onPress?: () => void
  disabled?: boolean
  label?: string
  children?: ReactNode
}

/** One round key. Without `onPress` it is an empty place. */
export function PadKey({ onPress, disabled, label, children }: PadKeyProps) {
  if (!onPress) return <View style={[styles.key, styles.emptyKey]} />
  return (
    <Pressable
      onPress={onPress}
      disabled={disabled}
      role="button"
      aria-label={label}
      style={({ pressed }) => [
        styles.key,
        pressed && { backgroundColor: colors.hover },
        disabled && { opacity: 0.45 },
      ]}
    >
      {children}
    </Pressable>
  )
}

export function PinDots({ filled, length = PIN_LENGTH }: { filled: number; length?: number }) {
  return (
    <LeftToRight style={styles.dots}>
      {Array.from({ length }, (_, index) => (
        <View key={index} style={[styles.dot, index < filled && styles.dotFilled]} />
      ))}
    </LeftToRight>
  )
}

const styles = StyleSheet.create({
  pad: { gap: spacing.md },
  row: { flexDirection: 'row', justifyContent: 'center', gap: spacing.md },
  key: {
    width: 72,
    height: 72,
    borderRadius: radius.full,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    alignItems: 'center',
    justifyContent: 'center',
  },
  emptyKey: { backgroundColor: 'transparent', borderColor: 'transparent' },
  digit: { fontFamily: type.mono, fontSize: 24, color: colors.text },
  dots: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: spacing.lg,
    marginVertical: spacing.lg,
  },
  dot: { width: 14, height: 14, borderRadius: 7, borderWidth: 1.5, borderColor: colors.textMuted },
  dotFilled: { backgroundColor: colors.green, borderColor: colors.green },
})
