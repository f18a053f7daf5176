/*
 * Asks before cancelling a margin order, then sends the request as a named action.
 * confirmCancelOrder only opens the question; the request starts from its onConfirm through `run`,
 * and `busy` tells the caller how the action stands.
 */
import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation } from '#/core/texts/i18n'
import type { MarginOrder } from '#/features/margin/rules/records'

export function useCancelOrder({ id, pairSymbol, side }: MarginOrder) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const failed = t('wallet.orders.errCancelFailed')
  const title = t('p2p.orderDetail.cancelOrderShort')
  const { busy, run } = useAction({
    // As on the orders screen: what is being cancelled there is being cancelled here.
    name: `cancel-margin-order ${id}`,
    // `orderId` is whatever `run` was given, here the id of the order that the question was about.
    send: (orderId: number) => apiPost('/uc/margin/trade/cancel', { orderId }),
    refresh: moneyMoved,
    closedUntilRead: true,
    failed,
    title: () => `${title} ${pairSymbol}`,
    onFailed: alertFailure(title, failed, t),
  })

  function confirmCancelOrder() {
    const question = t('margin.cancelOrderDesc', { pair: pairSymbol, side })
    ask({
      title: title,
      message: question,
      cancel: t('margin.keep'),
      confirm: t('p2p.orderDetail.cancelOrder'),
      danger: true,
      // The only way to the request: a user who keeps the order sends nothing.
      onConfirm: () => run(id),
    })
  }
  return { busy, confirmCancelOrder }
}
