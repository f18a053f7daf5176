import { useRef, useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { IconBackspace } from '#/core/icons/icons'
import { LeftToRight } from '#/core/platform/direction'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { PIN_LENGTH } from './appLock'

interface PinEntryProps {
  /** Gets the PIN when it is whole. The keys wait until that is done. */
  handleComplete(pin: string): Promise<void>
  onKey(): void
  /** What stands between the dots and the keys. */
  children?: ReactNode
  /** What stands left of the 0; an empty key when left out. */
  bottomLeft?: ReactNode
}

/** The dots and the keys of a PIN, which hand it on once it is whole. */
export function PinEntry({ handleComplete, onKey, children, bottomLeft }: PinEntryProps) {
  // A ref beside the state, since a busy phone hands over several keys before the next render.
  const keyed = useRef('')
  const [filled, setFilled] = useState(0)

  function put(pin: string) {
    keyed.current = pin
    setFilled(pin.length)
  }
  async function change(pin: string) {
    if (keyed.current.length === PIN_LENGTH) return
    onKey()
    put(pin)
    if (pin.length < PIN_LENGTH) return
    await handleComplete(pin)
    put('')
  }

  return (
    <>
      <PinDots filled={filled} />
      {children}
      <PinPad
        onDigit={(digit) => void change(keyed.current + digit)}
        onBackspace={() => void change(keyed.current.slice(0, -1))}
        disabled={filled === PIN_LENGTH}
        bottomLeft={bottomLeft}
      />
    </>
  )
}

export const PinDots = ({ filled, length = PIN_LENGTH }: { filled: number; length?: number }) => (
  <LeftToRight style={styles.dots}>
    {Array.from({ length }, (_, index) => (
      <View key={index} style={[styles.dot, index < filled && styles.dotFilled]} />
    ))}
  </LeftToRight>
)

interface PinPadProps {
  onDigit(digit: string): void
  onBackspace(): void
  disabled: boolean
  bottomLeft: ReactNode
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
