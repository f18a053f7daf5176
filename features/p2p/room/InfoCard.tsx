/*
 * Lists the agreed terms of an order: the sum in fiat, price, quantity, counterparty, number and
 * time of creation. It holds no state and reads everything from the order it is given. Apart from
 * the sum, each value goes through `InfoRow`, which is told per row whether it is a figure, can be
 * copied or is a link.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { phoneTime } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { InfoRow } from './InfoRow'
import type { P2POrder } from './orderRecord'
import { fiatText } from './orderRules'

/** What was agreed, and with whom. */
export function InfoCard({ order }: { order: P2POrder }) {
  const { t } = useTranslation()
  const { counterparty } = order
  // Encoding keeps the reference a single path segment: 'a/b' becomes 'a%2Fb'. With an empty
  // reference the row gets no handler and shows the name as plain text.
  const openTrader = () => router.push(`/p2p/trader/${encodeURIComponent(counterparty.reference)}`)
  return (
    <Card>
      <Row between style={styles.amount}>
        <Label>{t('p2p.order.fiatAmount')}</Label>
        <Num fits size={22} tone="gold" style={styles.sum}>
          {fiatText(order)}
        </Num>
      </Row>
      <InfoRow mono label={t('common.price')} value={`${fmtExactPrice(order.price)} ${order.fiat}`} />
      <InfoRow mono label={t('p2p.order.quantity')} value={`${fmtAmount(order.amount)} ${order.coin}`} />
      <InfoRow
        label={t('p2p.orderDetail.counterparty')}
        value={counterparty.name || t('p2p.myOrders.trader')}
        onPress={counterparty.reference ? openTrader : undefined}
      />
      <InfoRow mono copyable label={t('p2p.order.orderNo')} value={order.number} />
      <InfoRow label={t('p2p.myAds.col.created')} value={phoneTime(order.createdAt) || '--'} />
    </Card>
  )
}

const styles = StyleSheet.create({
  amount: { gap: spacing.md, paddingBottom: spacing.md },
  sum: { flexShrink: 1 },
})
