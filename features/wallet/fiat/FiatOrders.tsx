/*
 * Shows a card of the account's recent fiat orders, shared by screens that differ in which orders
 * they list and how they word them. The caller passes a filter and a function that turns an order
 * into texts; the orders themselves come from one account query. Each order becomes a row,
 * followed by a link to its checkout when there is one to go on with.
 */
import { StyleSheet, View } from 'react-native'
import { phoneDate } from '#/core/format/time'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { withData } from '#/core/ui/QueryView'
import { Label, Num, Pill, type NumTone } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { RecentCard } from '#/features/wallet/RecentCard'
import { fiatOrdersQuery } from './fiatQueries'
import { gatewayName, type FiatOrder } from './fiatRules'
import { useCheckout, useCheckoutOf } from './useCheckout'

/**
 * The row prints these as they are, so the caller does the formatting and picks the tones.
 */
interface OrderTexts {
  /** What the user gave, and what they get for it. */
  given: string
  received: string
  tone: NumTone
  status: { text: string; tone: NumTone }
}

interface FiatOrdersProps {
  title: string
  empty: string
  /** Which of the orders belong here. */
  shows: (order: FiatOrder) => boolean
  describe: (order: FiatOrder) => OrderTexts
  onOpen?: (order: FiatOrder) => void
}

export function FiatOrders({ title, empty, shows, describe, onOpen }: FiatOrdersProps) {
  // Until the query has data, the filter gives undefined and not an empty list, so waiting stays
  // distinct from having no orders. The row key joins the index to the order number, which keeps
  // keys unique even if two rows carry the same number.
  const orders = useAccountQuery(fiatOrdersQuery)
  return (
    <RecentCard
      title={title}
      query={withData(orders, orders.data?.filter(shows))}
      empty={empty}
      keyOf={({ orderNo }, index) => `${index} ${orderNo}`}
      renderRow={(order) => (
        <>
          <OrderRow order={order} texts={describe(order)} onOpen={onOpen} />
          <ToCheckout order={order} />
        </>
      )}
    />
  )
}

function ToCheckout({ order }: { order: FiatOrder }) {
  const { t } = useTranslation()
  const address = useCheckoutOf(order)
  // Both hooks run before the early return below, because React needs the same hooks in the same
  // order on every render.
  const openCheckout = useCheckout()
  if (address === undefined) return null
  return <TextLink role="button" title={t('common.continue')} onPress={() => openCheckout(address)} />
}

interface OrderRowProps {
  order: FiatOrder
  texts: OrderTexts
  onOpen: ((order: FiatOrder) => void) | undefined
}

function OrderRow({ order, texts, onOpen }: OrderRowProps) {
  const { given, received, tone, status } = texts
  const row = (
    <Row between style={styles.row}>
      <View style={styles.side}>
        <Num>{given}</Num>
        <Label>
          {gatewayName(order)}
          {order.createdAt !== '' && ` · ${phoneDate(order.createdAt)}`}
        </Label>
      </View>
      <View style={[styles.side, styles.end]}>
        <Num tone={tone} style={styles.received}>
          {received}
        </Num>
        <Pill tone={status.tone} text={status.text} style={styles.badge} />
      </View>
    </Row>
  )
  // Without a handler the row stays plain, so it is not announced as a button that does nothing.
  // The checkout link is a sibling of this row and not a child, so pressing it does not also open
  // the order.
  if (!onOpen) return row
  return (
    <PressableRow role="button" onPress={() => onOpen(order)}>
      {row}
    </PressableRow>
  )
}

const styles = StyleSheet.create({
  row: { gap: spacing.md, minHeight: 44 },
  side: { flexShrink: 1, gap: 4 },
  end: { alignItems: 'flex-end' },
  received: { textAlign: 'right' },
  badge: { alignSelf: 'flex-end' },
})
