import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Label, Num, type NumTone } from './text'

interface CellProps {
  label: string
  tone?: NumTone | undefined
  color?: string
  /** Small, behind the figure. */
  unit?: string
  /** Below the figure, when there is more to say. */
  note?: string | undefined
  /** A sentence in place of a figure. */
  words?: boolean
  /** For the last cell of a line: aligns it to the end. */
  end?: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** A figure below its name, in a column as wide as its neighbours. `StackedFigure` takes the room that it needs. */
export function Cell(props: CellProps) {
  const { label, tone, color, unit, note, words = false, end = false, style, children } = props
  return (
    <View style={[styles.cell, end && styles.end, style]}>
      <Label fits style={styles.small}>
        {label}
      </Label>
      {words ? (
        <Label numberOfLines={2}>{children}</Label>
      ) : (
        <Num fits size={13} tone={tone} style={color !== undefined && { color }}>
          {children}
          {unit !== undefined && <Label style={styles.small}> {unit}</Label>}
        </Num>
      )}
      {note !== undefined && <Label style={styles.small}>{note}</Label>}
    </View>
  )
}

/** Cells side by side. Those that don't fit go to the next line. */
export const Cells = ({ children }: { children: ReactNode }) => <View style={styles.cells}>{children}</View>

const styles = StyleSheet.create({
  cells: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.sm, rowGap: spacing.sm },
  cell: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 72, gap: 2 },
  end: { alignItems: 'flex-end' },
  small: { color: colors.textMuted, fontSize: 11, letterSpacing: 0 },
})
