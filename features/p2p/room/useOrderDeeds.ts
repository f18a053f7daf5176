/*
 * Sends what buyer and seller can do about an order short of releasing the coins, and asks first
 * where a deed needs confirming. Each deed is a key into tables: its path, the state it leads to,
 * its name and its event. A press goes through a question, or straight to `run`, which stops at a
 * frozen order and otherwise hands the deed to the one shared action. The state from `results`
 * serves both to show a success and to look one up.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { newsOf } from './eventNames'
import { orderKey } from './orderKey'
import { isAccepted, showAccepted } from './orderQueries'
import type { P2POrder } from './orderRecord'
import { fiatText, subjectOf } from './orderRules'
import { useOrderQuestion } from './useOrderQuestion'

type Deed = 'pay' | 'markPaying' | 'cancel' | 'accept' | 'reject' | 'withdraw'

/**
 * Accepting and rejecting share a path and differ only in `accept`, so the field must not get
 * lost.
 */
const requests: Record<Deed, { path: string; fields?: object }> = {
  pay: { path: 'pay' },
  markPaying: { path: 'mark-paying' },
  cancel: { path: 'cancel-order' },
  accept: { path: 'respond-cancel-request', fields: { accept: true } },
  reject: { path: 'respond-cancel-request', fields: { accept: false } },
  withdraw: { path: 'withdraw-cancel-request' },
}

/** What the order is once the exchange has accepted the deed. */
const results: Record<Deed, Partial<P2POrder>> = {
  pay: { status: 1 },
  markPaying: { canMarkPaying: false },
  cancel: { request: { isOwn: true, canAnswer: false, reason: '' } },
  accept: { status: 7, request: undefined },
  reject: { request: undefined },
  withdraw: { request: undefined },
}

export type OrderDeeds = ReturnType<typeof useOrderDeeds>

/** Marks an order as paid, and handles requests to cancel it, for buyer and seller. One thing at a time. */
export function useOrderDeeds(reference: string, order: P2POrder, onPress: () => void) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const names: Record<Deed, string> = {
    pay: t('p2p.order.iHavePaid'),
    markPaying: t('p2p.orderDetail.imPayingNow'),
    cancel: cancelName(order, t),
    accept: t('p2p.order.acceptCancelTitle'),
    reject: t('p2p.order.rejectCancelTitle'),
    withdraw: t('p2p.orderDetail.withdrawRequest'),
  }
  // One action for all deeds, so `busy` and `problem` belong to whichever was pressed last.
  const action = useAction({
    name: `p2p-order ${reference}`,
    about: subjectOf(order),
    send(deed: Deed) {
      const { path, fields } = requests[deed]
      return apiPost(`/uc/p2p/${path}`, { ...orderKey(reference), ...fields })
    },
    // The exchange does each of these only once.
    safeToRepeat: true,
    // Looks for the state that the deed leads to. An entry in `results` therefore has to be
    // something that can be read back from the order.
    lookUp: (deed) => isAccepted(reference, results[deed]),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    title: (deed) => `${names[deed]} · ${order.number}`,
    failureText: t('launchpool.actionFailed'),
    // The event is chosen by the status before the deed. Accepting a refund turns status 1 into 7,
    // and with 7 the news would be of a cancelled order instead.
    successText: (_answer, deed) => newsOf(order, eventOf(deed, order), t),
    successTextStandsAlone: true,
    onSuccess: (_answer, deed) => showAccepted(cache, reference, order, results[deed]),
  })

  // `onPress` runs even when the order is frozen and nothing is sent. The check stands here
  // because the paths without a question pass through as well.
  const run = (deed: Deed) => {
    onPress()
    if (order.isFrozen) action.refuse(t('p2p.order.frozenGuard'))
    else action.run(deed)
  }
  const question = useOrderQuestion(order)
  // The button to leave says "back", since "cancel" would be ambiguous under a question about
  // cancelling. Rejecting is the one deed here not marked as dangerous: it only drops the request.
  const ask = (deed: Deed, message: string) =>
    question({
      title: names[deed],
      message,
      cancel: t('common.back'),
      danger: deed !== 'reject',
      onConfirm: () => run(deed),
    })

  return {
    busy: action.busy,
    /** Whether this request is on its way. */
    isRunning: (deed: Deed) => action.busy && action.sending() === deed,
    problem: action.problem,
    clear: action.clear,
    cancelName: names.cancel,
    // This and `withdraw` go out without a question.
    markPaying: () => run('markPaying'),
    withdraw: () => run('withdraw'),
    confirmPaid: () =>
      question({
        title: t('p2p.order.paidConfirmTitle'),
        message: t('p2p.order.paidConfirmDesc', { amount: fiatText(order) }),
        confirm: names.pay,
        onConfirm: () => run('pay'),
      }),
    confirmCancel() {
      const refund = order.isBuyer ? 'p2p.orderDetail.refundConfirmAsBuyer' : 'p2p.orderDetail.refundConfirm'
      // At status 1 the buyer has reported the payment, so cancelling means a refund, and the
      // wording depends on who asks.
      if (order.status === 1) return ask('cancel', t(refund))
      const message = t('p2p.orderDetail.cancelConfirm')
      // Only a buyer at an earlier status gets this advice: whoever has paid already should press
      // the other button, not cancel.
      const advice = t('p2p.order.paidAlready', { button: names.pay })
      return ask('cancel', order.isBuyer ? `${message}\n\n${advice}` : message)
    },
    accept: () =>
      ask('accept', t(order.isBuyer ? 'p2p.order.acceptCancelAsBuyer' : 'p2p.order.acceptCancelDesc')),
    reject: () => ask('reject', t('p2p.order.rejectCancelDesc')),
  }
}

/** The event that the deed leaves in the order's history. */
function eventOf(deed: Deed, { status }: P2POrder): string {
  // Both cancelling and accepting have two events: at status 1 they concern a refund, otherwise a
  // plain cancellation.
  const events: Record<Deed, string> = {
    pay: 'PAID',
    markPaying: 'PAYMENT_IN_PROGRESS',
    cancel: status === 1 ? 'REFUND_REQUEST' : 'CANCEL_REQUEST',
    accept: status === 1 ? 'REFUND_ACCEPTED' : 'CANCEL_ACCEPTED',
    reject: 'CANCEL_REJECTED',
    withdraw: 'CANCEL_WITHDRAWN',
  }
  return events[deed]
}

/**
 * At status 1 a buyer requests a refund and a seller offers one. Before that the buyer cancels,
 * while the seller can only request it.
 */
function cancelName({ status, isBuyer }: P2POrder, t: TFunction): string {
  if (status === 1) return t(isBuyer ? 'p2p.orderDetail.requestRefund' : 'p2p.orderDetail.offerRefund')
  return t(isBuyer ? 'p2p.orderDetail.cancelOrderShort' : 'p2p.orderDetail.requestToCancel')
}
