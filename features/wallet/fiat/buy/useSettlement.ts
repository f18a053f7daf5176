import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { settleOrder, type Settlement } from './buyQueries'

/** Tells the exchange that an order was paid, or isn't wanted any more; one at a time. */
export function useSettlement(onSettled: () => void) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const nameOf = ({ how }: Settlement) =>
    t(how === 'cancel' ? 'wallet.fiatDeposit.cancelOrder' : 'wallet.fiatDeposit.markAsPaid')
  const settle = useAction<Settlement, unknown>({
    name: 'fiat-settle',
    send: settleOrder,
    refresh: moneyMoved,
    closedUntilRead: true,
    failed: t('wallet.fiatDeposit.errNetwork'),
    title: (order) => `${nameOf(order)} ${order.orderNo}`,
    told(_answer, { how, orderNo }, isHere) {
      if (isHere) return undefined
      const outcome = how === 'cancel' ? 'statusBadge.cancelled' : 'markPaidOkTitle'
      return `${orderNo}: ${t(`wallet.fiatDeposit.${outcome}`)}`
    },
    onDone: onSettled,
    moveOn(_answer, { how }) {
      if (how === 'mark-paid')
        showAlert(t('wallet.fiatDeposit.markPaidOkTitle'), t('wallet.fiatDeposit.markPaidOkBody'))
    },
    onFailed(failure, order) {
      const failed = order.how === 'cancel' ? 'errFailedCancel' : 'errFailedMarkPaid'
      showAlert(
        outcomeUnknown(failure) ? nameOf(order) : t(`wallet.fiatDeposit.${failed}`),
        actionFailure(failure, '', t),
      )
      return ''
    },
  })

  return {
    settling: settle.busy,
    confirmMarkPaid: (orderNo: string) =>
      ask({
        title: t('wallet.fiatDeposit.markPaidConfirmTitle'),
        message: t('wallet.fiatDeposit.markPaidConfirmBody', { orderNo }),
        onConfirm: () => settle.run({ orderNo, how: 'mark-paid' }),
      }),
    confirmCancelOrder: (orderNo: string) =>
      ask({
        title: t('wallet.fiatDeposit.cancelConfirmTitle'),
        message: t('wallet.fiatDeposit.confirmCancelOrder'),
        cancel: t('common.no'),
        confirm: t('wallet.fiatDeposit.cancelOrder'),
        danger: true,
        onConfirm: () => settle.run({ orderNo, how: 'cancel' }),
      }),
  }
}
