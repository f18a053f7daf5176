import { useState } from 'react'
import { Platform, Switch as PhoneSwitch } from 'react-native'
import { colors } from '#/core/theme/theme'

interface SwitchProps {
  label: string
  on: boolean
  onChange: (on: boolean) => void
  disabled?: boolean
}

/** Where a choice is saved at once, set `disabled` while saving: the switch then shows the choice and not `on`. */
export function Switch({ label, on, onChange, disabled = false }: SwitchProps) {
  const [chosen, setChosen] = useState<boolean>()
  if (!disabled && chosen !== undefined) setChosen(undefined)
  return (
    <PhoneSwitch
      // React Native translates `aria-label` for most of its views, but not for this one.
      accessibilityLabel={label}
      value={chosen ?? on}
      disabled={disabled}
      onValueChange={(next) => {
        setChosen(next)
        onChange(next)
      }}
      trackColor={{ true: colors.green, false: colors.muted }}
      thumbColor={colors.white}
      {...(Platform.OS === 'web' && { activeThumbColor: colors.white })}
    />
  )
}
