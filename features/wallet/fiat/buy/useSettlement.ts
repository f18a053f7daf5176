/*
 * Puts a question before each change to an order and sends the change only on a yes. Both changes
 * share one action, so `settling` covers either, and `how` travels with the order to pick the
 * texts. After a success the caller gets the order number back, for example to close its transfer
 * details.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation } from '#/core/texts/i18n'
import { settleOrder, type Settlement } from './buyQueries'

/** Tells the exchange that an order was paid, or isn't wanted any more; one at a time. */
export function useSettlement(onSettled: (orderNo: string) => void) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const nameOf = ({ how }: Settlement) =>
    t(how === 'cancel' ? 'wallet.fiatDeposit.cancelOrder' : 'wallet.fiatDeposit.markAsPaid')
  const settle = useAction<Settlement, unknown>({
    name: 'fiat-settle',
    send: settleOrder,
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('wallet.fiatDeposit.errNetwork'),
    // Built from the order that was sent, so it names the right one whatever the screen shows by
    // then.
    title: (order) => `${nameOf(order)} ${order.orderNo}`,
    successText: (_answer, { how }) =>
      t(`wallet.fiatDeposit.${how === 'cancel' ? 'statusBadge.cancelled' : 'markPaidOkBody'}`),
    // No dialog for a cancelled order: the list shows it.
    successTitle: ({ how }) => (how === 'cancel' ? undefined : t('wallet.fiatDeposit.markPaidOkTitle')),
    failureTitle: ({ how }) =>
      t(`wallet.fiatDeposit.${how === 'cancel' ? 'errFailedCancel' : 'errFailedMarkPaid'}`),
    // The number comes from the request, as the answer isn't read. A failure doesn't call
    // `onSettled`.
    onSuccess: (_answer, { orderNo }) => onSettled(orderNo),
  })

  return {
    settling: settle.busy,
    confirmMarkPaid: (orderNo: string) =>
      ask({
        title: t('wallet.fiatDeposit.markPaidConfirmTitle'),
        message: t('wallet.fiatDeposit.markPaidConfirmBody', { orderNo }),
        onConfirm: () => settle.run({ orderNo, how: 'mark-paid' }),
      }),
    // `isPaid` picks the second paragraph. For an unpaid order it names the button for marking as
    // paid, with the same text key as that button's action, so the two can't drift apart.
    confirmCancelOrder: (orderNo: string, isPaid: boolean) =>
      ask({
        title: t('wallet.fiatDeposit.cancelConfirmTitle'),
        // The user may have transferred the money already.
        message: `${t('wallet.fiatDeposit.confirmCancelOrder')}\n\n${
          isPaid
            ? t('wallet.fiatDeposit.paymentBeingConfirmedDesc')
            : t('p2p.order.paidAlready', { button: t('wallet.fiatDeposit.markAsPaid') })
        }`,
        cancel: t('common.no'),
        confirm: t('wallet.fiatDeposit.cancelOrder'),
        danger: true,
        onConfirm: () => settle.run({ orderNo, how: 'cancel' }),
      }),
  }
}
