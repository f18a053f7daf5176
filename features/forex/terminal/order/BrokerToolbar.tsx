/*
 * Draws the bar below the chart: a scrolling row of intervals, then buttons for open positions, a
 * new pending order and the leverage. Its buttons act by writing to the terminal state, which the
 * chart, the tabs and the sheets follow. The two counts come from the same queries that the trade
 * tab reads.
 */
import { ScrollView, StyleSheet } from 'react-native'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { FOREX_INTERVALS } from '#/features/forex/forexCandles'
import { pendingOrdersQuery, positionsQuery } from '#/features/forex/forexQueries'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton } from '#/features/forex/terminal/InkParts'
import { useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { LeverageButton } from './BrokerHeader'

export function BrokerToolbar({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const interval = useTerminal(terminal, (state) => state.interval)
  // Counts the positions of the whole account, not just those in the charted instrument. Before
  // any data has come it is 0, which hides the positions button instead of showing it without a
  // number.
  const open = useAccountQuery(positionsQuery).data?.length ?? 0
  const waiting = useAccountQuery(pendingOrdersQuery).data?.length ?? 0
  // Leaves the number out at 0: a count of 2 gives the words followed by (2), a count of 0 the
  // words alone.
  const counted = (words: string, count: number) => (count > 0 ? `${words} (${count})` : words)
  // The positions button sets tab and tradeSubTab in one call, so the trade tab opens straight on
  // the positions and not on the list last used there.
  return (
    <Row style={styles.bar}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.intervals}
      >
        {FOREX_INTERVALS.map(({ key }) => (
          <InkButton
            key={key}
            title={key}
            selected={key === interval}
            onPress={() => terminal.setState({ interval: key })}
          />
        ))}
      </ScrollView>
      {open > 0 && (
        <InkButton
          title={counted(t('markets.forex.positionsWord'), open)}
          color={ink.up}
          onPress={() => terminal.setState({ tab: 'trade', tradeSubTab: 'positions' })}
        />
      )}
      <InkButton
        title={`+ ${counted(t('markets.forex.pendingTab'), waiting)}`}
        onPress={() => terminal.setState({ sheet: 'pending' })}
      />
      <LeverageButton terminal={terminal} />
    </Row>
  )
}

/**
 * The intervals take the remaining width and scroll within it, so the buttons beside them stay in
 * sight on a narrow screen.
 */
const styles = StyleSheet.create({
  bar: {
    gap: 6,
    paddingHorizontal: spacing.sm,
    backgroundColor: ink.panel,
  },
  scroll: { flex: 1 },
  intervals: { gap: 4, paddingVertical: 6 },
})
