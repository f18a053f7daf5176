import { createContext, useId, type ReactNode } from 'react'
import {
  Platform,
  StyleSheet,
  View,
  type ColorValue,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Label } from './text'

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

/** The id of a visible name, for its field: Android passes over an `aria-label` while anything stands in a field. */
export function useNameId(): string | undefined {
  const id = useId()
  return Platform.OS === 'android' ? id : undefined
}
export const NameOfField = createContext<string | undefined>(undefined)

interface LabelledProps extends BoxProps {
  label: ReactNode
  /** At the end of the name's line. */
  note?: ReactNode
}

/** A control below its name. */
export function Labelled({ label, note, children, style }: LabelledProps) {
  const id = useNameId()
  const name = <Label id={id}>{label}</Label>
  return (
    <View style={[styles.labelled, style]}>
      {note === undefined ? (
        name
      ) : (
        <Row between style={styles.caption}>
          {name}
          {note}
        </Row>
      )}
      <NameOfField value={id}>{children}</NameOfField>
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
  caption: { gap: spacing.sm },
  divider: { height: StyleSheet.hairlineWidth, alignSelf: 'stretch', backgroundColor: colors.border },
})
