/*
 * Shows one page of closed forex trades with filter chips, three summary tiles and a pager. Page
 * and filter live in HistoryList: the page goes into the query, while the filter is applied here
 * to the rows that come back. The same narrowed rows feed both the tiles and the list, so the
 * figures describe exactly what the reader sees. Rows that have not arrived stay apart from rows
 * that came back empty, and the tiles depend on that difference.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { mediumMoment, writeMoment } from '#/core/format/time'
import { Chips } from '#/core/inputs/Chips'
import { FirstRows } from '#/core/lists/FirstRows'
import { ownKeys } from '#/core/lists/ownKeys'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Label, Num, Pill } from '#/core/ui/text'
import { historyQuery } from '#/features/forex/forexQueries'
import type { ForexClosedPosition } from '#/features/forex/forexRecords'
import { closeReasonText } from '#/features/forex/forexWords'
import { usePriceText } from '#/features/forex/usePriceText'
import { CLOSE_FILTERS, filterTrades, reasonTone, summaryOf, type CloseFilter } from './historyRules'
import { TradeHead } from './RowParts'

/** Closed trades, page by page. The filter only covers the page that is shown. */
export function HistoryList() {
  const { t } = useTranslation()
  const [page, setPage] = useState(1)
  const [filter, setFilter] = useState<CloseFilter>('all')
  // The query depends on the page but not on the filter, so picking another chip while on page 1
  // only narrows rows that are already here.
  const query = useAccountQuery(historyQuery(page, 20))
  // The fallback to an empty list keeps the code below simple, but it also hides whether anything
  // was read. That is why the summary is given `query.data && trades` instead of this value alone.
  const trades = filterTrades(query.data?.trades ?? [], filter)
  // Keys are looked up by index in the list below, so they must come from the filtered rows. Keys
  // made from the whole page would go to the wrong trades once a filter drops a row.
  const keys = ownKeys(trades, ({ id }) => id)
  // The empty text is drawn among the children, beside the pager, because a page without a match
  // can have neighbours that hold some. With the filter on STOP_LOSS, page 1 may show nothing
  // while page 2 has two rows.
  return (
    <>
      <Chips
        look="green"
        options={CLOSE_FILTERS.map((value) => ({
          value,
          label: value === 'all' ? t('common.all') : closeReasonText(value, t),
        }))}
        value={filter}
        onChange={(chosen) => {
          setFilter(chosen)
          // Starts over at the first page. Otherwise a filter chosen on page 3 would begin with
          // the matches of page 3 and pass over those before it.
          setPage(1)
        }}
      />
      <HistorySummary trades={query.data && trades} />
      <Card>
        <QueryView
          query={query}
          isEmpty={() => trades.length === 0}
          failedText={t('markets.forexPositions.historyFailed')}
        >
          {({ pages }) => (
            <>
              {trades.length === 0 && <Empty text={t('markets.forexPositions.noHistory')} />}
              <FirstRows items={trades}>
                {(trade, index) => (
                  <View key={keys[index]}>
                    {index > 0 && <Divider style={styles.divider} />}
                    <HistoryRow trade={trade} />
                  </View>
                )}
              </FirstRows>
              {pages > 1 && <Pager page={page} pages={pages} onTurn={setPage} />}
            </>
          )}
        </QueryView>
      </Card>
    </>
  )
}

/** Reads "--" while the rows are not known. */
function HistorySummary({ trades }: { trades: ForexClosedPosition[] | undefined }) {
  const { t } = useTranslation()
  // Stays undefined until the rows are known, which leaves each value below undefined too and
  // brings in the "--" default. A page that was read and is empty gets a real summary instead,
  // with "0" trades and "—" as its win rate.
  const summary = trades && summaryOf(trades)
  // The names also serve as React keys, so the three texts have to differ in each language.
  const tiles = [
    { name: t('markets.forexAccount.totalPnl'), value: summary?.total, tone: summary?.tone },
    { name: t('trading.futuresReport.colTrades'), value: summary?.trades },
    { name: t('trading.futuresReport.colWinRate'), value: summary?.winRate },
  ]
  return (
    <Row style={styles.tiles}>
      {tiles.map(({ name, value = '--', tone }) => (
        <Card key={name} style={styles.tile}>
          <Label numberOfLines={1} style={styles.name}>
            {name}
          </Label>
          <Num fits size={16} tone={tone}>
            {value}
          </Num>
        </Card>
      ))}
    </Row>
  )
}

/**
 * Each trade has a component of its own because usePriceText is a hook that needs the trade's
 * symbol, and hooks cannot be called from the list's render callback. A close reason without a
 * text is shown as a manual close, and an empty closing time leaves its line out.
 */
function HistoryRow({ trade }: { trade: ForexClosedPosition }) {
  const { t } = useTranslation()
  const { side, symbol, volume, leverage, openPrice, closePrice, closedAt, closeReason } = trade
  const price = usePriceText(symbol)
  return (
    <View style={styles.row}>
      <TradeHead side={side} symbol={symbol} profit={trade.realizedPnl}>
        <Label>{`${fmtAmount(volume)} · ${leverage}x`}</Label>
      </TradeHead>
      <Row between style={styles.prices}>
        <View style={styles.words}>
          <Label style={styles.name}>{t('markets.forexPositions.openToClose')}</Label>
          <Num size={13} tone="muted">
            {bothInReadingOrder(price(openPrice), price(closePrice), '→')}
          </Num>
        </View>
        <Pill
          tone={reasonTone(trade)}
          text={closeReasonText(closeReason, t) || t('markets.forexPositions.manual')}
        />
      </Row>
      {closedAt !== '' && <Label style={styles.name}>{writeMoment(closedAt, mediumMoment)}</Label>}
    </View>
  )
}

/**
 * Pages count from 1. `onTurn` takes the page to go to, not a step, so the parent can pass its
 * state setter directly.
 */
interface PagerProps {
  page: number
  pages: number
  onTurn: (page: number) => void
}

/**
 * The limits are inequalities, so the buttons also hold when the total shrinks. On page 4 of 3,
 * "next" is disabled while "previous" still leads to page 3.
 */
function Pager({ page, pages, onTurn }: PagerProps) {
  const { t } = useTranslation()
  return (
    <Row between style={styles.pager}>
      <Button
        size="sm"
        variant="outline"
        title={t('markets.forexPositions.previous')}
        disabled={page <= 1}
        onPress={() => onTurn(page - 1)}
      />
      <Label>{t('markets.forexPositions.page', { page, total: pages })}</Label>
      <Button
        size="sm"
        variant="outline"
        title={t('markets.forexPositions.next')}
        disabled={page >= pages}
        onPress={() => onTurn(page + 1)}
      />
    </Row>
  )
}

const styles = StyleSheet.create({
  divider: { marginVertical: spacing.md },
  tiles: { gap: spacing.sm },
  tile: { flex: 1, gap: 4, padding: spacing.md },
  name: { fontSize: 11 },
  row: { gap: spacing.sm },
  prices: { gap: spacing.sm },
  words: { flexShrink: 1, gap: 2 },
  pager: { marginTop: spacing.lg },
})
