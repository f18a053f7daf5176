import { Pressable, StyleSheet } from 'react-native'
import { apiPost } from '#/core/api/client'
import { fmtExactPrice, fmtLev } from '#/core/format/numbers'
import { useCancelOrder } from '#/core/order-form/useCancelOrder'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Body, Pill, Text } from '#/core/ui/text'
import { Cell, DirectionBadge, MarginModeBadge } from '#/features/futures/positions/CardParts'
import type { FuturesEntrust } from '#/features/futures/rules/entrusts'
import { orderAmount, orderMargin, orderTitle } from './orderCardFigures'

const typeKeys: Record<number, TextKey> = {
  0: 'markets.futures.market',
  2: 'markets.futures.positions.stop',
}

export function OrderCard({ order }: { order: FuturesEntrust }) {
  const { t } = useTranslation()
  const title = orderTitle(order)
  const { entrustPrice, triggerPrice } = order
  const priceText = (price: number) => (price > 0 ? fmtExactPrice(price) : t('markets.futures.market'))
  const amount = orderAmount(order, t('markets.futures.positions.contracts'))
  const { cancelling, askToCancel } = useCancelOrder({
    market: 'futures',
    id: order.id,
    pair: title,
    figures: { price: priceText(triggerPrice || entrustPrice), amount },
    question: {
      title: t('markets.futures.positions.cancelOrder'),
      message: t('markets.futures.positions.cancelQuestion', { symbol: title }),
      cancel: t('markets.futures.positions.keepOrder'),
      confirm: t('markets.futures.positions.cancelOrder'),
    },
    send: () => apiPost('/tx/futures/cancel-entrust', { entrustId: order.id }),
    failureText: t('markets.futures.toasts.networkError'),
    failureTitle: t('markets.futures.positions.cancelFailed'),
  })

  return (
    <Card style={styles.card}>
      <Row between>
        <Row style={styles.title}>
          <CoinLogo coin={order.symbol} size={20} />
          <Body style={styles.name}>{title}</Body>
        </Row>
        <Pressable
          role="button"
          aria-label={ofSubject(t('trading.orders.cancel'), title, t)}
          aria-busy={cancelling}
          disabled={cancelling}
          onPress={askToCancel}
          style={fades([styles.cancel, cancelling && styles.dimmed])}
        >
          <Text style={styles.cancelText}>{cancelling ? '…' : t('trading.orders.cancel')}</Text>
        </Pressable>
      </Row>
      <Row style={styles.badges}>
        <DirectionBadge direction={order.direction} />
        <Pill text={t(typeKeys[order.type] ?? 'markets.futures.limit')} />
        <Pill text={`${fmtLev(order.leverage)}X`} />
        <MarginModeBadge isolated={order.patterns === 1} />
      </Row>
      <Row style={styles.grid}>
        <Cell label={t('trading.orderForm.price')} topic="order_price">
          {priceText(entrustPrice)}
        </Cell>
        <Cell label={t('trading.orderForm.amount')} topic="order_amount">
          {amount}
        </Cell>
        <Cell last label={t('markets.futures.positions.margin')} topic="order_margin">
          {orderMargin(order)}
        </Cell>
      </Row>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.md },
  title: { flexShrink: 1, gap: spacing.sm },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  cancel: {
    minHeight: 44,
    justifyContent: 'center',
    marginVertical: -12,
    marginRight: -spacing.sm,
    paddingHorizontal: spacing.sm,
  },
  dimmed: { opacity: 0.6 },
  cancelText: { color: colors.red, fontFamily: type.sansBold, fontSize: 13 },
  badges: { flexWrap: 'wrap', gap: 6 },
  grid: { alignItems: 'flex-start', gap: spacing.sm },
})
