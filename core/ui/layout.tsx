import type { ReactNode } from 'react'
import {
  StyleSheet,
  View,
  type ColorValue,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'

interface BoxProps {
  children?: ReactNode
  style?: StyleProp<ViewStyle>
}

export function Card({ children, style }: BoxProps) {
  return <View style={[styles.card, style]}>{children}</View>
}

/** Children side by side; with `between` the first stands at the start and the last at the end. */
export function Row({ children, style, between }: BoxProps & { between?: boolean }) {
  return <View style={[styles.row, between && styles.between, style]}>{children}</View>
}

interface DiscProps extends ViewProps {
  size: number
  color?: ColorValue
}

/** A coloured circle behind an icon, a letter or a number. */
export function Disc({ size, color = colors.brandMuted, style, ...view }: DiscProps) {
  return (
    <View {...view} style={[styles.disc, { width: size, height: size, backgroundColor: color }, style]} />
  )
}

/** A control below its name. */
export function Labelled({ label, children, style }: BoxProps & { label: string }) {
  return (
    <View style={[styles.labelled, style]}>
      <Label>{label}</Label>
      {children}
    </View>
  )
}

export function Divider({ style }: { style?: StyleProp<ViewStyle> }) {
  return <View style={[styles.divider, style]} />
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colors.card,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    padding: spacing.lg,
  },
  row: { flexDirection: 'row', alignItems: 'center' },
  between: { justifyContent: 'space-between' },
  disc: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  labelled: { gap: 6 },
  divider: { height: StyleSheet.hairlineWidth, alignSelf: 'stretch', backgroundColor: colors.border },
})
