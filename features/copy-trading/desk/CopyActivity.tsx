/*
 * Draws a card with the first five copied orders, in the order in which the caller passes them.
 * CopyActivity cuts the list and puts a divider before each row but the first; ActivityRow turns
 * one order into its symbol and side, the trader's nickname, the profit and a state pill. Nothing
 * is fetched or sorted here, so whoever passes the list decides which orders count as the latest.
 */
import { StyleSheet, View } from 'react-native'
import { fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import { spacing, type } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import type { CopyOrder } from '#/features/copy-trading/copyRows'
import { OrderStatePill, SideTag } from '#/features/copy-trading/OrderPills'

const SHOWN = 5

/** The latest orders that copying has opened. */
export const CopyActivity = ({ orders }: { orders: readonly CopyOrder[] }) => (
  <Card style={styles.card}>
    {orders.slice(0, SHOWN).map((order, place) => (
      <View key={order.id}>
        {place > 0 && <Divider />}
        <ActivityRow order={order} />
      </View>
    ))}
  </Card>
)

/**
 * A side of '--' gets no tag. Without that check it would be drawn as not long, like any side
 * other than 'BUY'.
 */
function ActivityRow({ order }: { order: CopyOrder }) {
  const profit = fmtSignedPnl(order.profit)
  return (
    <Row between style={styles.row}>
      <View style={styles.words}>
        <Row style={styles.pair}>
          <Body style={styles.symbol}>{order.symbol}</Body>
          {order.side !== '--' && <SideTag long={order.side === 'BUY'} />}
        </Row>
        <Label numberOfLines={1}>{order.traderNickname || '--'}</Label>
      </View>
      <View style={styles.result}>
        <Num tone={pnlTone(profit.sign)}>{profit.text}</Num>
        <OrderStatePill order={order} />
      </View>
    </Row>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: spacing.xs },
  row: { gap: spacing.md, paddingVertical: spacing.md },
  words: { flex: 1, minWidth: 0, gap: 4 },
  pair: { flexWrap: 'wrap', columnGap: spacing.sm, rowGap: 4 },
  symbol: { fontFamily: type.sansBold },
  result: { alignItems: 'flex-end', gap: 4 },
})
