import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { ApiError } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { fmtPrice } from '#/core/format/numbers'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import type { FormResult } from '#/features/spot/form/useOrderForm'
import { refreshSpotOrders, sendCancel } from './orderListQueries'
import type { OpenOrderRow } from './orderRows'

/** Asks first, then cancels. An order counts as being cancelled until the list shows what became of it. */
export function useCancelOrder(onResult: (result: FormResult) => void) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [cancelling, setCancelling] = useState<readonly string[]>([])

  async function cancel(id: string) {
    setCancelling((ids) => [...ids, id])
    const failed = t('trading.orders.cancelFailed')
    await sendCancel(id, failed).then(
      (isLater) => {
        if (isLater) onResult({ ok: true, message: t('trading.orders.cancelRequested') })
        return refreshSpotOrders(cache)
      },
      (error: unknown) => {
        const message = error instanceof ApiError ? actionFailure(error, failed, t) : failed
        onResult({ ok: false, message })
        // It may be cancelled all the same; the list knows.
        return outcomeUnknown(error) ? refreshSpotOrders(cache) : undefined
      },
    )
    setCancelling((ids) => ids.filter((one) => one !== id))
  }

  function askToCancel({ id, side, price }: OpenOrderRow) {
    const message = t('trading.orders.cancelMsg', {
      side: t(side === 'buy' ? 'trading.orderForm.buy' : 'trading.orderForm.sell'),
      price: price > 0 ? fmtPrice(price) : t('trading.orders.marketTrail'),
    })
    showAlert(t('p2p.orderDetail.cancelOrderShort'), message, [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('common.confirm'), style: 'destructive', onPress: () => void cancel(id) },
    ])
  }

  return { cancelling, askToCancel }
}
