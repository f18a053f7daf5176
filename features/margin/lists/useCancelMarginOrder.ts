/*
 * Fits a margin order to the shared useCancelOrder hook, giving it the question to ask, the
 * figures to show and the request to send.
 */
import { apiPost } from '#/core/api/client'
import { fmtAmount } from '#/core/format/numbers'
import { useCancelOrder } from '#/core/order-form/useCancelOrder'
import { useTranslation } from '#/core/texts/i18n'
import { sideText } from '#/features/margin/marginWords'
import type { MarginOrder } from '#/features/margin/rules/records'

/**
 * `price` is text ready for display, not a number: for a stop order the row passes its trigger
 * text here.
 */
export function useCancelMarginOrder(order: MarginOrder, price: string) {
  const { t } = useTranslation()
  const { id, pairSymbol: pair, side } = order
  return useCancelOrder({
    market: 'margin',
    id: String(id),
    pair,
    figures: { price, amount: fmtAmount(order.amount, 6) },
    question: {
      title: t('orders.cancelOrder'),
      message: t('margin.cancelOrderDesc', { pair, side: sideText(side, t) }),
      cancel: t('margin.keep'),
      confirm: t('markets.futures.positions.cancelOrder'),
    },
    // The server gets the id as the order holds it; the text form above is for the shared hook
    // alone.
    send: () => apiPost('/uc/margin/trade/cancel', { orderId: id }),
    failureText: t('wallet.orders.errCancelFailed'),
  })
}
