import type { ReactNode } from 'react'
import { Platform, Pressable } from 'react-native'

interface ToggleButtonProps {
  label: string
  on: boolean
  onPress: () => void
  hitSlop?: number
  children: ReactNode
}

/** An icon that stays pressed: a star, an eye. */
export function ToggleButton({ label, on, onPress, hitSlop = 12, children }: ToggleButtonProps) {
  return (
    <Pressable role="button" aria-label={label} {...pressedState(on)} hitSlop={hitSlop} onPress={onPress}>
      {children}
    </Pressable>
  )
}

/** Browsers know `aria-pressed`, Android's screen reader doesn't. */
export const pressedState = (on: boolean) =>
  Platform.OS === 'web' ? { 'aria-pressed': on } : { 'aria-selected': on }
