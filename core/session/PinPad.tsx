import { Fragment, useRef, useState, type ReactNode } from 'react'
import {
  Platform,
  Pressable,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type HostInstance,
} from 'react-native'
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

const BACKSPACE = 'backspace'
const KEYS = [
  ['1', '2', '3'],
  ['4', '5', '6'],
  ['7', '8', '9'],
  [undefined, '0', BACKSPACE],
]
const KEY_SIZE = 72
const PITCH = KEY_SIZE + spacing.md

/**
 * People type a PIN with two thumbs. React Native gives all touches that overlap to the key of the first one, so here
 * each finger's key is found by its place. Browsers and screen readers press the keys themselves.
 */
export function PinPad({ onDigit, onBackspace, disabled, bottomLeft }: PinPadProps) {
  const pad = useRef<HostInstance>(null)
  const fingers = useRef(new Map<number | string, string>())
  const [touched, setTouched] = useState<string>()

  const press = (key: string) => (key === BACKSPACE ? onBackspace() : onDigit(key))
  function keyAt({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) {
    let key: string | undefined
    pad.current?.measure((_x, _y, width, _height, left, top) => {
      const column = Math.round((pageX - left - width / 2) / PITCH) + 1
      key = KEYS[Math.floor((pageY - top) / PITCH)]?.[column]
    })
    return key
  }
  const key = (name: string | undefined) =>
    name === undefined ? (
      <Fragment key="left">{bottomLeft || <PadKey />}</Fragment>
    ) : (
      <PadKey
        key={name}
        onPress={() => press(name)}
        disabled={disabled}
        label={name}
        isTouched={name === touched}
      >
        {name === BACKSPACE ? (
          <IconBackspace color={colors.textSecondary} />
        ) : (
          <Text style={styles.digit}>{name}</Text>
        )}
      </PadKey>
    )
  return (
    <LeftToRight>
      <View
        ref={pad}
        onStartShouldSetResponderCapture={(event) => Platform.OS !== 'web' && keyAt(event) !== undefined}
        onResponderStart={(event) => {
          const name = keyAt(event)
          if (name) fingers.current.set(event.nativeEvent.identifier, name)
          setTouched(name)
        }}
        onResponderEnd={(event) => {
          const name = keyAt(event)
          if (name && !disabled && name === fingers.current.get(event.nativeEvent.identifier)) press(name)
          setTouched(undefined)
        }}
        onResponderTerminate={() => setTouched(undefined)}
        style={styles.pad}
      >
        {KEYS.map((row, index) => (
          <View key={index} style={styles.row}>
            {row.map(key)}
          </View>
        ))}
      </View>
    </LeftToRight>
  )
}

interface PadKeyProps {
  onPress?: () => void
  disabled?: boolean
  label?: string
  isTouched?: boolean
  children?: ReactNode
}

/** One round key. Without `onPress` it is an empty place. */
export function PadKey({ onPress, disabled, label, isTouched = false, children }: PadKeyProps) {
  if (!onPress) return <View style={[styles.key, styles.emptyKey]} />
  return (
    <Pressable
      onPress={onPress}
      disabled={disabled}
      role="button"
      aria-label={label}
      style={({ pressed }) => [
        styles.key,
        (pressed || isTouched) && { backgroundColor: colors.hover },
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
    width: KEY_SIZE,
    height: KEY_SIZE,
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
