/*
 * Fits a spot order to the shared cancel hook: it supplies the texts of the question, the request
 * to send and the words for its outcome, and returns whatever that hook returns.
 */
import { fmtExactPrice } from '#/core/format/numbers'
import { useCancelOrder } from '#/core/order-form/useCancelOrder'
import { useTranslation } from '#/core/texts/i18n'
import { sendCancel } from './orderListQueries'
import type { OpenOrderRow } from './orderRows'

export function useCancelSpotOrder({ id, pair, side, price }: OpenOrderRow) {
  const { t } = useTranslation()
  const failureText = t('trading.orders.cancelFailed')
  // The question names side and price; a price of 0 is worded as a market order instead of being
  // formatted.
  return useCancelOrder({
    market: 'spot',
    id,
    pair,
    figures: undefined,
    question: {
      title: t('orders.cancelOrder'),
      message: t('trading.orders.cancelMsg', {
        side: t(side === 'buy' ? 'trading.orderForm.buy' : 'trading.orderForm.sell'),
        price: price > 0 ? fmtExactPrice(price) : t('trading.orders.marketTrail'),
      }),
      cancel: t('orders.keepOrder'),
      confirm: t('orders.cancelOrder'),
    },
    send: () => sendCancel(id, failureText),
    failureText,
    quietly: true,
    // `isLater` tells a cancel that is accepted but not yet done, the one case with a text here.
    successText: (isLater) => (isLater ? t('trading.orders.cancelRequested') : undefined),
  })
}
