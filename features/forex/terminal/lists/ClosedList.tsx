/*
 * Lists the latest closed trades as cards and rereads them every 10 seconds. The query object is
 * exported so that the history and trade tabs can reread or count the same data. ClosedList takes
 * the trades out of the response and hands the query to InkList, which calls back with a trade for
 * ClosedCard to draw.
 */
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { historyQuery } from '#/features/forex/forexQueries'
import type { ForexClosedPosition } from '#/features/forex/forexRecords'
import { fmtProfit } from '#/features/forex/forexRules'
import { closeReasonText } from '#/features/forex/forexWords'
import { ink } from '#/features/forex/terminal/ink'
import { InkList, Nothing, Words } from '#/features/forex/terminal/InkParts'
import { usePriceText } from '#/features/forex/usePriceText'
import { CardLine, InkCard, SideBadge, profitColor } from './CardParts'

/** The latest closed trades; all of them stand on the positions screen. */
export const terminalHistoryQuery = { ...historyQuery(1, 30), refetchInterval: 10_000 }

/**
 * The select is added to a copy of the query, so other users of terminalHistoryQuery still get the
 * whole response and must reach into its trades themselves.
 */
export function ClosedList() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  return (
    <InkList
      query={useAccountQuery({ ...terminalHistoryQuery, select: ({ trades }) => trades })}
      idle={!signedIn}
      empty={<Nothing text={t('markets.forex.noTrades')} />}
    >
      {(trade) => <ClosedCard trade={trade} />}
    </InkList>
  )
}

function ClosedCard({ trade }: { trade: ForexClosedPosition }) {
  const { t } = useTranslation()
  // The reason shown falls back with ||, so an empty string counts as missing: an empty
  // closeReason gives way to status, and if that is empty too, 'CLOSED' is put into words.
  const { symbol, side, volume, openPrice, closePrice, closeReason, status } = trade
  const price = usePriceText(symbol)
  return (
    <InkCard>
      <CardLine>
        <SideBadge side={side} />
        <Words bold size={14}>
          {symbol}
        </Words>
        <Words color={ink.textSecondary}>{t('markets.forex.lots', { volume: fmtAmount(volume) })}</Words>
        <Words bold color={profitColor(trade.realizedPnl)} style={styles.end}>
          {fmtProfit(trade.realizedPnl).text}
        </Words>
      </CardLine>
      <CardLine>
        <Words size={12}>{bothInReadingOrder(price(openPrice), price(closePrice), '→')}</Words>
        <Words size={11} color={ink.textMuted} style={styles.end}>
          {closeReasonText(closeReason || status || 'CLOSED', t)}
        </Words>
      </CardLine>
    </InkCard>
  )
}

/**
 * The auto margin takes up the free room of a line and so pushes the profit and the close reason
 * to its far end, in right-to-left layouts too.
 */
const styles = StyleSheet.create({ end: { marginStart: 'auto' } })
