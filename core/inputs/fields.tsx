import { useDeferredValue, useState, type ComponentProps } from 'react'
import { Platform, Pressable, StyleSheet, View } from 'react-native'
import { IconEye } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Labelled } from '#/core/ui/layout'
import { readCode } from './codes'
import { Input } from './Input'

interface FieldProps extends ComponentProps<typeof Input> {
  label: string
}

export const TextField = ({ label, ...field }: FieldProps) => (
  <Labelled label={label}>
    <Input aria-label={label} {...field} />
  </Labelled>
)

/** For a few sentences. */
export const LongField = ({ style, ...field }: FieldProps) => (
  <TextField multiline autoCapitalize="sentences" {...field} style={[styles.long, style]} />
)

export const EmailField = (field: FieldProps) => (
  <TextField
    placeholder="you@example.com"
    keyboardType="email-address"
    autoComplete="email"
    autoCorrect={false}
    {...field}
  />
)

interface PasswordFieldProps extends FieldProps {
  /** For a new password: the phone then offers to generate and save one. */
  isNew?: boolean
  /** For two fields that are shown and hidden together. Only the first gets `onToggle`, and with it the eye. */
  shown?: boolean
  onToggle?: (shown: boolean) => void
}

export function PasswordField({ label, isNew, shown, onToggle, ...field }: PasswordFieldProps) {
  const [ownShown, setOwnShown] = useState(false)
  const visible = shown ?? ownShown
  const toggle = onToggle ?? (shown === undefined ? setOwnShown : undefined)
  // One render after `secureTextEntry`, which resets the type: Android takes what comes together in any order.
  const isReadable = useDeferredValue(visible, false) && visible
  return (
    <TextField
      label={label}
      secureTextEntry={!visible}
      // Keyboards learn and suggest what else is typed in sight.
      keyboardType={isReadable ? 'visible-password' : 'default'}
      autoComplete={isNew ? 'new-password' : 'current-password'}
      autoCorrect={false}
      {...field}
      rightSlot={toggle && <Eye of={label} open={visible} onPress={() => toggle(!visible)} />}
    />
  )
}

function Eye({ of, open, onPress }: { of: string; open: boolean; onPress: () => void }) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={`${of}: ${t(open ? 'account.apiKeys.hide' : 'account.apiKeys.show')}`}
      onPress={onPress}
      style={fades(styles.eye)}
    >
      <IconEye off={!open} />
    </Pressable>
  )
}

interface CodeInputProps extends Omit<FieldProps, 'onChangeText'> {
  onCode: (code: string) => void
  /** For a page with nothing but the code: large digits, focused at once. */
  large?: boolean
  /** For as long as no code is expected. */
  disabled?: boolean
}

export const CodeField = (field: CodeInputProps) => (
  <Labelled label={field.label}>
    <CodeInput {...field} />
  </Labelled>
)

/**
 * Takes six digits, however they are typed or pasted, and shows them wide apart. Unless `autoComplete` says otherwise,
 * they come from an authenticator.
 */
export function CodeInput(props: CodeInputProps) {
  const { label, onCode, large = false, disabled = false, autoComplete = '2fa-app-otp', ...field } = props
  // A placeholder of words would not fit in the size and spacing of the digits.
  const asks = !field.value && field.placeholder !== undefined
  return (
    <View style={disabled && styles.disabled}>
      <Input
        aria-label={label}
        aria-disabled={disabled}
        editable={!disabled}
        placeholder="000000"
        keyboardType="number-pad"
        // Browsers know one kind of code.
        autoComplete={Platform.OS === 'web' ? 'one-time-code' : autoComplete}
        autoCorrect={false}
        autoFocus={large}
        maxFontSizeMultiplier={1.3}
        {...field}
        // Not `maxLength`: it would cut a pasted code before its blanks are taken out.
        onChangeText={(typed) => onCode(readCode(typed, field.value))}
        style={[font.mono, large ? styles.largeCode : asks ? styles.words : styles.spacedCode]}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  long: { minHeight: 96, textAlignVertical: 'top' },
  eye: { width: 44, height: 44, marginEnd: -12, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.5 },
  words: { textAlign: 'center', fontSize: 14 },
  spacedCode: { textAlign: 'center', fontSize: 18, letterSpacing: 5, paddingLeft: 5 },
  largeCode: {
    minHeight: 64,
    textAlign: 'center',
    color: colors.text,
    fontFamily: type.monoBold,
    fontSize: 26,
    letterSpacing: 12,
    // The last digit's own spacing would push the code off the centre.
    paddingLeft: 12,
  },
})
