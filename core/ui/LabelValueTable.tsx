import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from './layout'
import { Label, Num, type NumTone } from './text'

export interface LabelValueRow {
  label: string
  value: ReactNode
  tone?: NumTone
}

/** Figures and their names, one pair a line: fees, limits, the details of an order. */
export function LabelValueTable({ rows }: { rows: readonly LabelValueRow[] }) {
  return (
    <View style={styles.table}>
      {rows.map(({ label, value, tone }, index) => (
        <Row between key={`${index} ${label}`} style={[styles.row, index > 0 && styles.lineAbove]}>
          <Label style={styles.label}>{label}</Label>
          <Num tone={tone} size={13} style={styles.value}>
            {value}
          </Num>
        </Row>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  // The first and last row have padding of their own.
  table: { marginVertical: -spacing.sm },
  row: {
    gap: spacing.md,
    minHeight: 38,
    paddingVertical: spacing.sm,
  },
  lineAbove: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  label: { fontSize: 13, flexShrink: 1 },
  // A long value such as an address breaks instead of pushing its name away. A short one stays whole.
  value: { flexShrink: 0, maxWidth: '65%', textAlign: 'right' },
})
