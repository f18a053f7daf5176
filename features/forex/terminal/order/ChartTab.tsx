/*
 * Stacks the trading screen around one chart: header, chart, pre-trade drawer, the sell and buy
 * bar, and the toolbar. The parts don't talk to each other directly; they share the terminal, so
 * an interval picked in the toolbar reaches the chart through its state. PositionChart joins that
 * state with the account's positions and draws those in the instrument both as chart lines and as
 * floating cards.
 */
import { StyleSheet, View } from 'react-native'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { isUnread } from '#/core/ui/QueryView'
import { positionsQuery } from '#/features/forex/forexQueries'
import { middleOf } from '#/features/forex/forexRules'
import { FloatingPositions, PositionsUnread } from '#/features/forex/terminal/lists/FloatingPositions'
import { positionsIn } from '#/features/forex/terminal/terminalRules'
import { useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { useInstrument, useMarketOpen } from '#/features/forex/terminal/useInstrument'
import { BrokerHeader } from './BrokerHeader'
import { BrokerToolbar } from './BrokerToolbar'
import { forexChartLines } from './chartLines'
import { DirectTradingBar } from './DirectTradingBar'
import { ForexChart } from './ForexChart'
import { PreTradeDrawer } from './PreTradeDrawer'

/** The price of one instrument, and the buttons that trade it. */
export function ChartTab({ terminal }: { terminal: Terminal }) {
  return (
    <>
      <BrokerHeader terminal={terminal} />
      <PositionChart terminal={terminal} />
      <PreTradeDrawer terminal={terminal} />
      <DirectTradingBar terminal={terminal} />
      <BrokerToolbar terminal={terminal} />
    </>
  )
}

/**
 * Pressing a chart line sets modifyTarget to the data of that line, the same field that the levels
 * button of a floating card sets.
 */
function PositionChart({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const instrument = useInstrument(terminal)
  const { symbol, digits } = instrument
  const interval = useTerminal(terminal, (state) => state.interval)
  const marketOpen = useMarketOpen()
  const query = useAccountQuery(positionsQuery)
  // Without data this is an empty array, which looks just like an account with no positions. That
  // is why the query itself is kept and asked about errors below.
  const { data: positions = [] } = query
  const held = positionsIn(positions, symbol)
  // Held positions win over the error notice, so cards from an earlier read stay up when a later
  // one fails. The notice appears when there is none to show and the read failed or has not been
  // done. With the market closed, price is undefined and the chart gets no live price.
  return (
    <View style={styles.chart}>
      <ForexChart
        hideIntervals
        forceDark
        symbol={symbol}
        digits={digits}
        interval={interval}
        price={marketOpen ? middleOf(instrument) : undefined}
        lines={forexChartLines(held, digits, t)}
        onLineClick={({ data }) => terminal.setState({ modifyTarget: data })}
      >
        {held.length > 0 ? (
          <FloatingPositions terminal={terminal} positions={held} />
        ) : (
          (query.isError || isUnread(query)) && <PositionsUnread query={query} />
        )}
      </ForexChart>
    </View>
  )
}

/**
 * The chart takes the height that the bars above and below it leave free.
 */
const styles = StyleSheet.create({ chart: { flex: 1 } })
