/*
 * Draws one spot order as a row, either still open with a cancel button or past with its outcome.
 * Both kinds put their columns into the same frame, which adds the line with side, type and time
 * above them. Price and amount go through a number component that shrinks long text, so that the
 * columns keep their places from row to row. Cancelling is left to a hook, and the rows keep no
 * state of their own.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Label, Num, Pill, Text } from '#/core/ui/text'
import {
  hasEndedEarly,
  historyStatus,
  orderTime,
  type HistoryOrderRow,
  type HistoryStatus,
  type OpenOrderRow,
} from './orderRows'
import { SYSTEM_CANCEL_LINE_KEY } from './systemCancels'
import { useCancelSpotOrder } from './useCancelSpotOrder'

/**
 * Looked up by the row's `type` and shown as they stand: these words do not pass through `t`.
 */
const typeWords = { market: 'Market', limit: 'Limit', stop: 'Stop', trailing: 'Trailing' }

interface OpenProps {
  order: OpenOrderRow
  quote: string
}

/**
 * The quote coin is written behind the amount just when the order has a `quoteAmount`; otherwise
 * the number stands alone.
 */
export function OpenOrder({ order, quote }: OpenProps) {
  const { t } = useTranslation()
  const { cancelling, askToCancel } = useCancelSpotOrder(order)
  // Either this row is sending a cancel, or the loaded order already says that one was requested.
  // The second keeps the button disabled after the request itself has ended, while the order is
  // still in the list.
  const waits = cancelling || order.cancelRequested
  return (
    <OrderFrame order={order}>
      <PriceColumn order={order} />
      <AmountColumn amount={fmtAmount(order.amount, 6) + (order.quoteAmount ? ` ${quote}` : '')} />
      <Column label={t('trading.orders.cols.filled')} style={styles.filled}>
        <Num size={13} tone="muted" style={styles.oneLine}>
          {order.pct.toFixed(0)}%
        </Num>
      </Column>
      <Pressable
        role="button"
        disabled={waits}
        hitSlop={8}
        onPress={askToCancel}
        style={fades([styles.cancel, waits && styles.waiting])}
      >
        <Text style={styles.cancelText}>
          {t(waits ? 'trading.orders.cancelling' : 'trading.orders.cancel')}
        </Text>
      </Pressable>
    </OrderFrame>
  )
}

/**
 * Typed as a full Record, so a new `HistoryStatus` without a text here fails to compile.
 */
const statusTexts: Record<HistoryStatus, TextKey> = {
  partiallyFilledCancelled: 'trading.orders.status.partiallyFilledCancelled',
  expired: 'common.orderExpired',
  cancelled: 'trading.orders.status.cancelled',
  filled: 'trading.orders.status.filled',
  closed: 'trading.orders.status.closed',
}

/**
 * The wording comes from `historyStatus`, which gets the whole order, while the colour depends on
 * `order.status` alone. A change to the statuses must keep the two in step.
 */
export function PastOrder({ order }: { order: HistoryOrderRow }) {
  const { t } = useTranslation()
  // Unset for orders that the system did not cancel; then the small line below the status is left
  // out.
  const reason = order.systemCancelReason
  return (
    <OrderFrame order={order}>
      <PriceColumn order={order} />
      <AmountColumn amount={fmtAmount(order.amount, 6)} />
      <View style={[styles.column, styles.status]}>
        <Label style={styles.label}>{t('trading.orders.cols.status')}</Label>
        <Num size={13} tone={hasEndedEarly(order.status) ? 'muted' : 'up'} style={styles.right}>
          {t(statusTexts[historyStatus(order)])}
        </Num>
        {reason && (
          <Label style={[styles.label, styles.right]}>{t(`common.${SYSTEM_CANCEL_LINE_KEY[reason]}`)}</Label>
        )}
      </View>
    </OrderFrame>
  )
}

/**
 * Takes an `OpenOrderRow`, but past orders are passed in as well, so it may read just the fields
 * that both kinds share.
 */
function OrderFrame({ order, children }: { order: OpenOrderRow; children: ReactNode }) {
  const { t } = useTranslation()
  const isBuy = order.side === 'buy'
  return (
    <View style={styles.order}>
      <Row style={styles.line}>
        <Pill
          text={t(isBuy ? 'trading.orderForm.buy' : 'trading.orderForm.sell')}
          tone={isBuy ? 'up' : 'down'}
        />
        <Label style={styles.kind}>{typeWords[order.type]}</Label>
        <Label>{orderTime(order.time)}</Label>
      </Row>
      <View style={styles.columns}>{children}</View>
    </View>
  )
}

/**
 * An order without a price above 0 shows words in place of a number, since a formatted 0 would
 * read as a real price.
 */
function PriceColumn({ order }: { order: OpenOrderRow }) {
  const { t } = useTranslation()
  const price = order.price > 0 ? fmtExactPrice(order.price) : t('trading.orders.marketTrail')
  return (
    <Column label={t('trading.orders.cols.price')}>
      <WholeNumber text={price} roomFor={9} />
    </Column>
  )
}

/**
 * Gets finished text, not a number, because the caller decides about decimals and whether a coin
 * follows.
 */
function AmountColumn({ amount }: { amount: string }) {
  const { t } = useTranslation()
  return (
    <Column label={t('trading.orders.cols.amount')} style={styles.amount}>
      <WholeNumber text={amount} roomFor={14} />
    </Column>
  )
}

/** Keeps long numbers on one line: cheap coins are ordered by the billion, and two lines read as two numbers. */
function WholeNumber({ text, roomFor }: { text: string; roomFor: number }) {
  // Up to `roomFor` characters keep size 13, then the size falls with the length, but not below
  // 10. With room for 9, "50,000.00" stays at 13, ten characters give 11.7, and twelve would give
  // 9.75 and are held at 10.
  const size = Math.max(10, Math.min(13, (13 * roomFor) / text.length))
  return (
    <Num fits size={size} style={styles.oneLine}>
      {text}
    </Num>
  )
}

/**
 * `style` comes after the shared column style, so its `flex` replaces the default share of 1.
 */
function Column({ label, style, children }: { label: string; style?: ViewStyle; children: ReactNode }) {
  return (
    <View style={[styles.column, style]}>
      <Label style={styles.label}>{label}</Label>
      {children}
    </View>
  )
}

/**
 * The `flex` values divide the row's width: amounts get 1.5 shares against 1 for the price, and
 * the percentage makes do with 0.5.
 */
const styles = StyleSheet.create({
  order: {
    gap: spacing.sm,
    paddingVertical: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  line: { gap: spacing.sm },
  columns: { flexDirection: 'row', gap: spacing.sm },
  kind: { flex: 1 },
  column: { flex: 1, gap: 2 },
  amount: { flex: 1.5 },
  filled: { flex: 0.5 },
  oneLine: { lineHeight: 18 },
  label: { fontSize: 11, color: colors.textMuted },
  status: { flex: 1.4, alignItems: 'flex-end' },
  right: { textAlign: 'right' },
  cancel: { justifyContent: 'flex-end', paddingLeft: spacing.sm },
  waiting: { opacity: 0.4 },
  cancelText: { color: colors.red, fontSize: 13, lineHeight: 18, fontFamily: type.sansBold },
})
