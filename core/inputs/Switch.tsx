import { Platform, Switch as PhoneSwitch } from 'react-native'
import { colors } from '#/core/theme/theme'

interface SwitchProps {
  label: string
  on: boolean
  onChange: (on: boolean) => void
  disabled?: boolean
}

/** For a setting that holds at once. */
export function Switch({ label, on, onChange, disabled = false }: SwitchProps) {
  return (
    <PhoneSwitch
      // React Native translates `aria-label` for most of its views, but not for this one.
      accessibilityLabel={label}
      value={on}
      disabled={disabled}
      onValueChange={onChange}
      trackColor={{ true: colors.green, false: colors.muted }}
      thumbColor={colors.white}
      {...(Platform.OS === 'web' && { activeThumbColor: colors.white })}
    />
  )
}
