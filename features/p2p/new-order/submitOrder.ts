import type Big from 'big.js'
import { placeOnce } from '#/core/actions/placeOnce'
import type { Press } from '#/core/actions/unconfirmed'
import { asRecord, needList, readText } from '#/core/answers/readAnswer'
import { apiPost, holdSession } from '#/core/api/client'
import { plain, readDecimal } from '#/core/format/amount'
import { readUserNow, useSession } from '#/core/session/session'
import { readAd } from '#/features/p2p/market/adRecord'
import { isRunning, mapMyOrder } from '#/features/p2p/my-orders/myOrders'
import { mapOrderAd, quantityNow, type OrderAd, type Unit } from './newOrderRules'
import { expectedPriceParam, hasMoved, PriceMoved, priceMovedFrom } from './priceMoved'

export interface OrderRequest {
  ad: OrderAd
  unit: Unit
  typed: string
  /** The amount with its unit: "100 USD". A retry is known by it, since the quantity changes with the price. */
  wanted: string
  methodId: string | undefined
  /** What the user has of the coin, if known. */
  balance: Big | undefined
}

async function ownOrders() {
  // Some rows tell a purchase from a sale only by the user's id: without it, a placed order would not be found.
  if (!useSession.getState().user) await readUserNow()
  return needList(await apiPost('/uc/p2p/order-list', { pageNo: 1, pageSize: 20 })).map((row) =>
    mapMyOrder(row, readText(useSession.getState().user?.id)),
  )
}

/**
 * The ad as it is now; without a price if that can't be read. Tries only once and briefly: the user is waiting, and the
 * exchange compares the price once more.
 */
const adNow = async (id: string): Promise<OrderAd> =>
  mapOrderAd((await readAd(id, { retries: 0, timeout: 5000 }).catch(() => {})) ?? {})

/** Places an order at the price that the user has read, and returns its reference. */
export function submitOrder({ ad, unit, typed, wanted, methodId, balance }: OrderRequest, press: Press) {
  /** What was sent: a retry looks for an order over exactly that, whatever the price is by then. */
  let quantity: Big
  return placeOnce(press, {
    kind: 'p2p order',
    sent: [ad.id, wanted],
    read: async () => (await ownOrders()).map((order) => ({ ...order, id: order.reference })),
    isSame: (order) =>
      isRunning(order) &&
      order.isBuyer === ad.isForBuyers &&
      order.coin === ad.coin &&
      order.fiat === ad.fiat &&
      readDecimal(order.amount).eq(quantity),
    async place() {
      const needSameSession = holdSession()
      const now = await adNow(ad.id)
      needSameSession()
      if (hasMoved(ad.price, now.price)) throw new PriceMoved(now.price)
      quantity = quantityNow(ad, now, unit, typed, balance)
      try {
        const answer = asRecord(
          await apiPost(`/uc/p2p/submit-${ad.isForBuyers ? 'buy' : 'sell'}-order`, {
            advertisementId: ad.id,
            [ad.isForBuyers ? 'buyAmount' : 'sellAmount']: plain(quantity),
            paymentMethodId: methodId,
            expectedPrice: expectedPriceParam(ad.price),
          }),
        )
        return { reference: readText(answer.orderNo) || readText(answer.orderId) }
      } catch (failure) {
        const moved = priceMovedFrom(failure)
        throw moved ? new PriceMoved(moved.price ?? (await adNow(ad.id)).price) : failure
      }
    },
  })
}
