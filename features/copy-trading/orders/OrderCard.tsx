/*
 * Draws one copied order as a card of three lines: what was traded and its state, the margin with
 * the profit, and the trader with the time. It keeps no state and works from the given order
 * alone.
 */
import { StyleSheet } from 'react-native'
import { fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import { writeShortTime } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { twoDecimals } from '#/features/copy-trading/copyFigures'
import type { CopyOrder } from '#/features/copy-trading/copyRows'
import { OrderStatePill, SideTag } from '#/features/copy-trading/OrderPills'

export function OrderCard({ order }: { order: CopyOrder }) {
  const { t } = useTranslation()
  const profit = fmtSignedPnl(order.profit)
  return (
    <Card style={styles.card}>
      <Row between style={styles.line}>
        <Row style={styles.pair}>
          <Body style={styles.symbol}>{order.symbol}</Body>
          {order.side !== '--' && <SideTag long={order.side === 'BUY'} />}
        </Row>
        <OrderStatePill order={order} />
      </Row>
      <Row between style={styles.line}>
        <Label numberOfLines={1} style={styles.shrinks}>
          {t('markets.gold.margin')} {twoDecimals(order.amount)} USDT
        </Label>
        {order.pnlPending ? (
          <Num tone="muted">—</Num>
        ) : (
          <Num tone={pnlTone(profit.sign)}>{profit.text} USDT</Num>
        )}
      </Row>
      <Row between style={styles.line}>
        <Label numberOfLines={1} style={styles.shrinks}>
          {order.traderNickname || '--'}
        </Label>
        {order.timeMs > 0 && <Label>{writeShortTime(new Date(order.timeMs))}</Label>}
      </Row>
    </Card>
  )
}

/**
 * `shrinks` lets a long label give way to the figure beside it.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm, padding: spacing.md, marginHorizontal: spacing.lg, marginBottom: spacing.md },
  line: { gap: spacing.md },
  pair: { flex: 1, flexWrap: 'wrap', columnGap: spacing.sm, rowGap: 4 },
  symbol: { fontFamily: type.sansBold, fontSize: 15 },
  shrinks: { flexShrink: 1 },
})
