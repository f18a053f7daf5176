import { Pressable, StyleSheet } from 'react-native'
import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import type { CoreMarket } from '#/features/orders/orderMarkets'
import { cancelOrder } from './orderQueries'
import type { OrderRow } from './orderRow'

/** Asks first, then cancels. It stays closed until the list shows what became of the order. */
export function CancelButton({ market, order }: { market: CoreMarket; order: OrderRow }) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const failed = t('wallet.orders.errCancelFailed')
  const title = t('p2p.orderDetail.cancelOrderShort')
  const { busy, run } = useAction({
    // The same name as on the trading screens: what is being cancelled there is being cancelled here.
    name: `cancel-${market}-order ${order.id}`,
    about: order.id,
    send: (id: string) => cancelOrder(market, id, failed),
    refresh: moneyMoved,
    closedUntilRead: true,
    failed,
    title: () => `${title} ${order.pair}`,
    moveOn: (isLater) => {
      if (isLater) showAlert(t('wallet.orders.cancelRequested', 'Cancel requested'))
    },
    onFailed: alertFailure(title, failed, t),
  })
  const askFirst = () =>
    ask({
      title: title,
      message: t('orders.cancelConfirm', { pair: order.pair, side: t(`wallet.orders.side.${order.side}`) }),
      cancel: t('orders.keepOrder'),
      confirm: title,
      danger: true,
      onConfirm: () => run(order.id),
    })
  const waits = busy || order.spot?.cancelRequested === true
  const label = t(waits ? 'wallet.orders.cancelling' : 'common.cancel')
  return (
    <Pressable
      role="button"
      aria-label={`${label} ${order.pair}`}
      aria-busy={busy}
      aria-disabled={waits}
      disabled={waits}
      hitSlop={6}
      onPress={askFirst}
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
