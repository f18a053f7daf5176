/*
 * Draws the button that cancels one order. It gathers the order's figures, the texts of the
 * question and the request itself, and leaves asking and sending to `useCancelOrder`. Pressing it
 * only starts the question; the request is the `send` function handed to the hook.
 */
import { Pressable, StyleSheet } from 'react-native'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { useCancelOrder } from '#/core/order-form/useCancelOrder'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import type { CoreMarket } from '#/features/orders/orderMarkets'
import { cancelOrder } from './orderQueries'
import type { OrderRow } from './orderRow'

export function CancelButton({ market, order }: { market: CoreMarket; order: OrderRow }) {
  const { t } = useTranslation()
  const failureText = t('wallet.orders.errCancelFailed')
  const title = t('orders.cancelOrder')
  // An order without a price above 0, such as a market order, gets a dash among the figures
  // instead of a zero.
  const { cancelling, askToCancel } = useCancelOrder({
    market,
    id: order.id,
    pair: order.pair,
    figures: {
      price: order.price > 0 ? fmtExactPrice(order.price) : '—',
      amount: fmtAmount(order.amount, 6),
    },
    question: {
      title,
      message: t('orders.cancelConfirm', { pair: order.pair, side: t(`wallet.orders.side.${order.side}`) }),
      cancel: t('orders.keepOrder'),
      confirm: title,
    },
    send: () => cancelOrder(market, order.id, failureText),
    failureText,
    // `isLater` means that the cancellation was requested but is not finished yet, so the user is
    // told. Otherwise this callback does nothing.
    moveOn: (isLater) => {
      if (isLater) showAlert(t('trading.orders.cancelRequested'))
    },
  })
  // `cancelling` covers the request from this button, `cancelRequested` comes with the order's own
  // data and outlives it. Either one disables the button and changes its label. Orders without a
  // `spot` part depend on the first alone.
  const waits = cancelling || order.spot?.cancelRequested === true
  const label = t(waits ? 'wallet.orders.cancelling' : 'trading.orders.cancel')
  return (
    <Pressable
      role="button"
      aria-label={`${label} ${order.pair}`}
      aria-busy={cancelling}
      disabled={waits}
      hitSlop={6}
      onPress={askToCancel}
      style={fades([styles.button, waits && styles.waiting])}
    >
      <Text style={styles.text}>{label}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.red,
  },
  waiting: { opacity: 0.45 },
  text: { color: colors.red, fontSize: 13, fontFamily: type.sansBold },
})
