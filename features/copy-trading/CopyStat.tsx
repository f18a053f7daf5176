import { StyleSheet, View } from 'react-native'
import { colors } from '#/core/theme/theme'
import { Label, Num, type NumTone } from '#/core/ui/text'

export interface CopyStatProps {
  label: string
  value: string
  unit?: string
  /** What the figure does not say by itself. */
  hint?: string
  tone?: NumTone
}

/** One of several figures side by side, each below its name. */
export const CopyStat = ({ label, value, unit, hint, tone }: CopyStatProps) => (
  <View style={styles.cell}>
    <Label style={styles.small}>{label}</Label>
    <Num fits size={14} tone={tone}>
      {value}
      {unit !== undefined && <Label style={styles.small}> {unit}</Label>}
    </Num>
    {hint !== undefined && <Label style={styles.hint}>{hint}</Label>}
  </View>
)

const styles = StyleSheet.create({
  cell: { flex: 1, minWidth: 0, gap: 3 },
  small: { color: colors.textMuted, fontSize: 11, letterSpacing: 0 },
  hint: { color: colors.textMuted, fontSize: 10, letterSpacing: 0 },
})
