/*
 * Gives an open order's row a cancel button's behaviour: `askToCancel` opens a question, and
 * confirming it runs the action that sends the cancel. Nothing is sent before that. The busy flag
 * of the same action comes back as `cancelling`.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { fmtPrice } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { sendCancel } from './orderListQueries'
import type { OpenOrderRow } from './orderRows'

/** Asks first, then cancels. An order counts as being cancelled until the list shows what became of it. */
export function useCancelOrder({ id, pair, side, price }: OpenOrderRow) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const failed = t('trading.orders.cancelFailed')
  // The id in the name keeps the actions of different orders apart.
  const { busy, run } = useAction({
    name: `cancel-spot-order ${id}`,
    asToast: true,
    send: () => sendCancel(id, failed),
    refresh: moneyMoved,
    closedUntilRead: true,
    failed,
    title: () => `${t('p2p.orderDetail.cancelOrderShort')} ${pair}`,
    // A cancel that was merely accepted gets its own text; otherwise undefined is returned.
    told: (isLater) => (isLater ? t('trading.orders.cancelRequested') : undefined),
  })

  function askToCancel() {
    // A price of 0 stands for an order without a price of its own, so words replace the number.
    const message = t('trading.orders.cancelMsg', {
      side: t(side === 'buy' ? 'trading.orderForm.buy' : 'trading.orderForm.sell'),
      price: price > 0 ? fmtPrice(price) : t('trading.orders.marketTrail'),
    })
    ask({
      title: t('p2p.orderDetail.cancelOrderShort'),
      message: message,
      danger: true,
      onConfirm: () => run(undefined),
    })
  }

  return { cancelling: busy, askToCancel }
}
