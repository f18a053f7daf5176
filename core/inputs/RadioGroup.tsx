import type { ReactNode } from 'react'
import { View, type StyleProp, type ViewStyle } from 'react-native'

interface RadioGroupProps {
  /** What is chosen, for screen readers. */
  label?: string
  style?: StyleProp<ViewStyle>
  /** Controls with the role "radio". */
  children: ReactNode
}

/** For choices that `Segmented` and `Chips` can't show. */
export const RadioGroup = ({ label, style, children }: RadioGroupProps) => (
  // Android leaves out views that only arrange others, and this one's name with them.
  <View collapsable={false} role="radiogroup" aria-label={label} style={style}>
    {children}
  </View>
)
