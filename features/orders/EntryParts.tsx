import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Label, Num, type NumTone } from '#/core/ui/text'

/** Frames one order of any market. */
export const Entry = ({ children }: { children: ReactNode }) => <View style={styles.entry}>{children}</View>

interface CellProps {
  label: string
  tone?: NumTone | undefined
  style?: StyleProp<ViewStyle>
  /** Below the figure, when there is more to say. */
  note?: string | undefined
  /** A sentence in place of a figure. */
  words?: boolean
  children: ReactNode
}

/** A figure below its name, one of several side by side. */
export const Cell = ({ label, tone, style, note, words = false, children }: CellProps) => (
  <View style={[styles.cell, style]}>
    <Label style={styles.label}>{label}</Label>
    {words ? (
      <Label numberOfLines={2}>{children}</Label>
    ) : (
      <Num fits size={13} tone={tone ?? 'plain'}>
        {children}
      </Num>
    )}
    {note !== undefined && <Label style={styles.label}>{note}</Label>}
  </View>
)

export const Cells = ({ children }: { children: ReactNode }) => <View style={styles.cells}>{children}</View>

const styles = StyleSheet.create({
  entry: {
    gap: spacing.sm,
    marginHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  cells: { flexDirection: 'row', gap: spacing.sm },
  cell: { flex: 1, minWidth: 0, gap: 2 },
  label: { fontSize: 11, color: colors.textMuted },
})
