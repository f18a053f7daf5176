import { StyleSheet, View } from 'react-native'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Divider, Row } from '#/core/ui/layout'
import { RetryUnread, type Reading } from '#/core/ui/QueryView'
import { Label, Num } from '#/core/ui/text'

interface RateLine {
  label: string
  value: string
}

interface RateBoxProps {
  /** The query for the price. When it fails and there is no price, the box offers to try again. */
  query: Reading<unknown>
  lines: RateLine[]
  result: RateLine
  note: string | false
}

/** The price of a coin, the fee, and what the user gets. */
export function RateBox({ query, lines, result, note }: RateBoxProps) {
  return (
    <View style={styles.box}>
      {lines.map(({ label, value }) => (
        <Row key={label} between style={styles.line}>
          <Label style={styles.label}>{label}</Label>
          <Num size={13} style={styles.value}>
            {value}
          </Num>
        </Row>
      ))}
      <Divider />
      <Row between style={styles.line}>
        <Label style={styles.label}>{result.label}</Label>
        <Num tone="up" size={15} style={styles.value}>
          {result.value}
        </Num>
      </Row>
      <RetryUnread queries={[query]} />
      {note && <Label style={styles.note}>{note}</Label>}
    </View>
  )
}

const styles = StyleSheet.create({
  box: { gap: spacing.sm, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  line: { gap: spacing.md },
  label: { flexShrink: 1 },
  value: { flexShrink: 1, textAlign: 'right' },
  note: { color: colors.textMuted },
})
