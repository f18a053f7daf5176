/*
 * Draws the shared pieces from which the terminal's lists build their cards: a bordered panel,
 * wrapping lines, a coloured side badge and a row of name and value cells. The pieces keep no
 * state and fetch nothing; they draw what their props hold, and the badge puts the side into words
 * when no text is given. Profit colours are picked here too, with profitColor handing a sign on to
 * signColor.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { radius, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { fmtProfit } from '#/features/forex/forexRules'
import { sideText } from '#/features/forex/forexWords'
import { ink } from '#/features/forex/terminal/ink'
import { Words } from '#/features/forex/terminal/InkParts'

export function InkCard({ children }: { children: ReactNode }) {
  return <View style={styles.card}>{children}</View>
}

/** One line of a card; what doesn't fit goes below. */
export function CardLine({ children }: { children: ReactNode }) {
  return <Row style={styles.line}>{children}</Row>
}

/** `text` stands in place of the side alone, such as BUY LIMIT. */
export function SideBadge({ side, text }: { side: string; text?: string }) {
  const { t } = useTranslation()
  // The match is exact: a side other than 'BUY' gets the sell colours, so the spelling and case of
  // the value matter.
  const isBuy = side === 'BUY'
  return (
    <View style={[styles.badge, isBuy ? styles.buy : styles.sell]}>
      <Words bold size={11} color={isBuy ? ink.up : ink.down}>
        {text ?? sideText(side, t)}
      </Words>
    </View>
  )
}

/** Unlike in `signColor`, 0 counts as a profit. */
export const profitColor = (profit: number | undefined): string =>
  profit === undefined ? ink.textSecondary : signColor(fmtProfit(profit).sign || 1)

/**
 * A sign of 0 gets the neutral text colour. profitColor doesn't end up there for 0, as it turns
 * that sign into 1 first.
 */
export const signColor = (sign: number): string => (sign > 0 ? ink.up : sign < 0 ? ink.down : ink.text)

/**
 * The name doubles as the React key, so two cells of one card must not share a name. Cells split
 * the width evenly: with three of them, each gets a third of what the gaps leave.
 */
export function Cells({ cells }: { cells: readonly { name: string; value: string; muted?: boolean }[] }) {
  return (
    <View style={styles.cells}>
      {cells.map(({ name, value, muted = false }) => (
        <View key={name} style={styles.cell}>
          <Words size={11} color={ink.textSecondary}>
            {name}
          </Words>
          <Words fits color={muted ? ink.textSecondary : ink.text}>
            {value}
          </Words>
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    gap: 10,
    padding: spacing.md,
    borderWidth: 1,
    borderColor: ink.line,
    borderRadius: radius.md,
    backgroundColor: ink.panel,
  },
  line: { flexWrap: 'wrap', gap: 8 },
  badge: { paddingHorizontal: 6, paddingVertical: 2, borderRadius: radius.sm },
  buy: { backgroundColor: 'rgba(0, 192, 135, 0.15)' },
  sell: { backgroundColor: 'rgba(255, 77, 79, 0.13)' },
  cells: { flexDirection: 'row', gap: spacing.sm },
  cell: { flex: 1, gap: 2 },
})
