/*
 * Renders the two short order lists of the margin screen, open and past. Both run their own query
 * and pass it to OrderList, which cuts the rows and adds the link to the orders screen, while the
 * caller decides how one order looks. Open orders also get a cancel button, which hands the price
 * text of the row on to the question asked first. Words for sides, types and states come from
 * marginWords, with fallbacks for types it lacks.
 */
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { entryOf } from '#/core/answers/readAnswer'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { ofSubject } from '#/core/texts/words'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Cell, Cells } from '#/core/ui/Cells'
import { fades } from '#/core/ui/fades'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Label, Num, type NumTone, Pill, Span, Text } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { openOrdersQuery, orderHistoryQuery } from '#/features/margin/marginQueries'
import { sideText, stateText, typeText } from '#/features/margin/marginWords'
import { Entry, GroupPill, Line, ModePill, Name } from '#/features/margin/RowParts'
import type { MarginOrder } from '#/features/margin/rules/records'
import { useCancelMarginOrder } from './useCancelMarginOrder'

/** Orders in each list; the orders screen has all of them. */
const MOST_SHOWN = 10

/**
 * `scope` ends up in the route of the orders screen, so its values must match what that route
 * expects. `children` renders one order and has to set the key itself, as its result goes straight
 * into a map.
 */
interface OrderListProps {
  query: Reading<MarginOrder[]>
  scope: 'open' | 'history'
  empty: string
  children: (order: MarginOrder) => ReactNode
}

/**
 * Takes the first ten orders as the query gives them, without sorting, so the query's order
 * decides which ones are seen. The link stands under the rows whatever their number, 3 or 30.
 */
function OrderList({ query, scope, empty, children }: OrderListProps) {
  const { t } = useTranslation()
  return (
    <QueryView query={query} empty={empty} failedText={t('margin.ordersLoadFailed')}>
      {(orders) => (
        <>
          {orders.slice(0, MOST_SHOWN).map(children)}
          <TextLink
            size="md"
            title={`${t('margin.viewMore')} →`}
            onPress={() => router.push(`/orders?tab=margin&scope=${scope}`)}
            style={styles.more}
          />
        </>
      )}
    </QueryView>
  )
}

export function OpenOrders() {
  const { t } = useTranslation()
  const orders = useAccountQuery(openOrdersQuery)
  return (
    <OrderList query={orders} scope="open" empty={t('markets.margin.noOpenOrders')}>
      {(order) => <OpenOrder key={order.id} order={order} />}
    </OrderList>
  )
}

export function OrderHistory() {
  const { t } = useTranslation()
  const orders = useAccountQuery(orderHistoryQuery)
  return (
    <OrderList query={orders} scope="history" empty={t('social.copyTrading.orders.noClosed')}>
      {(order) => <PastOrder key={order.id} order={order} />}
    </OrderList>
  )
}

/** The price at which a stop is triggered; undefined for other orders. */
const stopText = ({ stopPrice = 0 }: MarginOrder, t: TFunction): string | undefined =>
  stopPrice > 0 ? t('margin.stopAt', { price: fmtExactPrice(stopPrice) }) : undefined

function OpenOrder({ order }: { order: MarginOrder }) {
  const { t } = useTranslation()
  // typeText has words for limit and market only. Another type is shown as it comes, with its
  // first underscore made a space: "stop_limit" reads "stop limit".
  const { side, pairSymbol, orderType, price, filledAmount, amount, leverage } = order
  // A stop price wins over the order's own price here: with a stop at 60000 and a price of 59900,
  // the row shows the stop text. CancelButton gets the same text, so the cancellation shows the
  // price that the user saw in the row.
  const priceText = stopText(order, t) ?? fmtExactPrice(price)
  return (
    <Entry>
      <Line
        start={
          <>
            <Pill tone={side === 'BUY' ? 'up' : 'down'} text={sideText(side, t)} />
            <Name>{pairSymbol}</Name>
            <Label>{typeText(orderType, t) ?? orderType.replace('_', ' ')}</Label>
            <GroupPill id={order.ocoGroupId} />
            <ModePill walletType={order.walletType} />
          </>
        }
        end={<CancelButton order={order} price={priceText} />}
      />
      <Cells>
        <Cell label={t('common.price')}>{priceText}</Cell>
        <Cell label={t('margin.filledTotal')}>
          {bothInReadingOrder(fmtAmount(filledAmount, 6), fmtAmount(amount, 6))}
        </Cell>
        <View style={styles.end}>
          <Label style={styles.muted}>{writeDay(order.createdAt)}</Label>
          <Label style={styles.muted}>{leverage}x</Label>
        </View>
      </Cells>
    </Entry>
  )
}

/**
 * While `cancelling` is true the button is disabled and shows "…", so a second press cannot ask
 * again. The accessible label adds the pair, since the visible text is the same in each row.
 * hitSlop adds 8 above and 8 below the minimum height of 32, which makes 48 to touch.
 */
function CancelButton({ order, price }: { order: MarginOrder; price: string }) {
  const { t } = useTranslation()
  const { cancelling, askToCancel } = useCancelMarginOrder(order, price)
  return (
    <Pressable
      role="button"
      aria-label={ofSubject(t('trading.orders.cancel'), order.pairSymbol, t)}
      aria-busy={cancelling}
      disabled={cancelling}
      hitSlop={8}
      onPress={askToCancel}
      style={fades([styles.cancel, cancelling && styles.dimmed])}
    >
      <Text style={styles.cancelText}>{cancelling ? '…' : t('trading.orders.cancel')}</Text>
    </Pressable>
  )
}

/**
 * Keys are in small letters, with both spellings of cancelled; PastOrder lowers the status before
 * looking here. A status without an entry, such as partially_filled, gets the plain tone.
 */
const statusTones: Record<string, NumTone> = {
  filled: 'up',
  cancelled: 'down',
  canceled: 'down',
  rejected: 'down',
  cancelled_liquidation: 'down',
  liquidated: 'down',
}

function PastOrder({ order }: { order: MarginOrder }) {
  const { t } = useTranslation()
  // Unlike in OpenOrder, the order's own price comes first below: 59900 is shown even if there is
  // a stop at 60000. Without a price above zero the stop text is tried, and with neither the order
  // reads as a market one.
  const { pairSymbol, orderType, price, amount } = order
  // A side other than exactly BUY is shown as a sale, in red.
  const buys = order.side === 'BUY'
  // Lowered once for both lookups, since statusTones and stateText compare small letters. "FILLED"
  // left as it is would get the plain tone and no translated word.
  const status = order.status.toLowerCase()
  return (
    <Entry>
      <Line
        start={
          <>
            <Text style={[styles.side, !buys && styles.sells]}>
              {t(buys ? 'trading.orderForm.buy' : 'trading.orderForm.sell')}
            </Text>
            <Name>{pairSymbol}</Name>
            <Label>
              {typeText(orderType, t) ?? orderType.replace(/\b\w/g, (letter) => letter.toUpperCase())}
            </Label>
            <ModePill walletType={order.walletType} />
            <GroupPill id={order.ocoGroupId} />
          </>
        }
        end={<Pill tone={entryOf(statusTones, status) ?? 'plain'} text={stateText(status, t)} />}
      />
      <Line
        start={
          <Num size={13}>
            {price > 0 ? fmtExactPrice(price) : (stopText(order, t) ?? t('markets.gold.market'))}
            <Span style={styles.muted}>
              {'  ·  '}
              {fmtAmount(amount, 6)}
            </Span>
          </Num>
        }
        end={<Label style={styles.muted}>{writeDay(order.createdAt)}</Label>}
      />
    </Entry>
  )
}

/**
 * `side` is green by itself, and PastOrder lays `sells` over it for red, so `sells` has to stay
 * the later one in the style array.
 */
const styles = StyleSheet.create({
  more: { alignItems: 'center' },
  end: { marginStart: 'auto', alignItems: 'flex-end', gap: 2 },
  muted: { color: colors.textMuted },
  cancel: {
    minHeight: 32,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.red,
  },
  dimmed: { opacity: 0.5 },
  cancelText: { color: colors.red, fontFamily: type.displayMedium, fontSize: 12 },
  side: { color: colors.green, fontFamily: type.sansBold, fontSize: 14 },
  sells: { color: colors.red },
})
