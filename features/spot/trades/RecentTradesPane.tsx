/*
 * Shows the latest trades of one pair under a row of column heads. The list part starts
 * `followTrades` when it mounts, keeps the last view it was handed as its state, and draws rows, a
 * spinner, an error or an empty note from that view. Leaving the pane or changing the pair ends
 * the subscription.
 */
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { readLocalTime, twoDigits } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Empty, ErrorBox, Loading } from '#/core/ui/states'
import { Label, Num, Title } from '#/core/ui/text'
import { followTrades, noTradesYet, type TradesView, type TradeTick } from './recentTrades'

interface RecentTradesPaneProps {
  /** The pair without its slash. */
  symbol: string
  base: string
  quote: string
  hideTitle?: boolean
}

/**
 * The symbol is also the key of `Trades`, so a new pair mounts a fresh list. Without the key, the
 * old pair's trades would stay on show until the first view of the new one arrives.
 */
export function RecentTradesPane({ symbol, base, quote, hideTitle = false }: RecentTradesPaneProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.pane}>
      {!hideTitle && <Title>{t('trading.recentTrades.title')}</Title>}
      <Row style={styles.row}>
        <Label style={styles.head}>{t('trading.recentTrades.priceCol', { quote })}</Label>
        <Label style={[styles.head, styles.right]}>{t('trading.recentTrades.amountCol', { base })}</Label>
        <Label style={[styles.head, styles.right]}>{t('trading.recentTrades.timeCol')}</Label>
      </Row>
      <Trades key={symbol} symbol={symbol} />
    </View>
  )
}

function Trades({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  const [{ ticks, isReady, hasFailed }, show] = useState<TradesView>(noTradesYet)
  // `followTrades` returns its stop function, which React runs as the cleanup.
  useEffect(() => followTrades(symbol, show), [symbol])
  // Trades come before the flags, so a poll that fails later does not take a list off the screen.
  if (ticks.length > 0) return ticks.map((tick) => <Trade key={tick.id} tick={tick} />)
  // A first poll that throws sets `hasFailed` but not `isReady`, so the spinner stays until
  // `isReady` turns true, and the error shows then.
  if (!isReady) return <Loading />
  return hasFailed ? (
    <ErrorBox text={t('common.loadError')} />
  ) : (
    <Empty text={t('trading.recentTrades.noTrades')} />
  )
}

function Trade({ tick: { price, amount, time, side } }: { tick: TradeTick }) {
  return (
    <Row style={styles.row}>
      <Num size={12} tone={side === 'buy' ? 'up' : 'down'} style={styles.cell}>
        {fmtExactPrice(price)}
      </Num>
      <Num size={12} style={[styles.cell, styles.right]}>
        {fmtAmount(amount, 8)}
      </Num>
      <Num size={12} tone="muted" style={[styles.cell, styles.right]}>
        {clock(time)}
      </Num>
    </Row>
  )
}

/**
 * Hours, minutes and seconds on the phone's clock, such as 09:05:03; a time that can't be read
 * becomes two dashes.
 */
function clock(time: number): string {
  const date = readLocalTime(time)
  return date ? [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':') : '--'
}

const styles = StyleSheet.create({
  pane: { paddingVertical: spacing.sm },
  row: { minHeight: 24 },
  head: { flex: 1, fontSize: 11, color: colors.textMuted },
  cell: { flex: 1 },
  right: { textAlign: 'right' },
})
