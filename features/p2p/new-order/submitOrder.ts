import Big from 'big.js'
import { asRecord, needList, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { outcomeUnknown } from '#/core/api/failure'
import { forgetWithSession } from '#/core/api/token'
import { plain, readDecimal } from '#/core/format/amount'
import { priceOfAd, readAd } from '#/features/p2p/adRecord'
import { orderReference } from '#/features/p2p/orderKey'
import type { OrderAd } from './newOrderRules'
import { expectedPriceParam, hasMoved, PriceMoved, priceMovedFrom } from './priceMoved'

export interface OrderRequest {
  ad: OrderAd
  /** In the coin, with 8 decimals. */
  quantity: Big
  methodId: string | undefined
}

interface OwnOrder {
  reference: string
  coin: string
  amount: Big
}

const ownOrders = async (): Promise<OwnOrder[]> =>
  needList(await apiPost('/uc/p2p/order-list', { pageNo: 1, pageSize: 20 })).map((row) => ({
    reference: orderReference(row),
    coin: readText(row.currencyName),
    amount: readDecimal(row.amount),
  }))

const priceNow = async (id: string): Promise<Big> => priceOfAd((await readAd(id).catch(() => {})) ?? {})

/** An order whose answer got lost, by its ad, and the orders that were there before it. */
const unconfirmed = new Map<string, { request: OrderRequest; before: Set<string> }>()
forgetWithSession(() => unconfirmed.clear())

/** Whether it was placed after all: two orders for one would hold the seller's coins twice. */
async function findUnconfirmed(adId: string): Promise<string | undefined> {
  const lost = unconfirmed.get(adId)
  if (!lost) return undefined
  const { request, before } = lost
  const orders = await ownOrders()
  const found = orders.find(
    ({ reference, coin, amount }) =>
      !before.has(reference) && coin === request.ad.coin && amount.eq(request.quantity),
  )
  return found?.reference
}

/** Places an order at the price that the user has read, and gives what it is called. */
export async function submitOrder(request: OrderRequest): Promise<string> {
  const { ad, quantity, methodId } = request
  const placed = await findUnconfirmed(ad.id)
  unconfirmed.delete(ad.id)
  if (placed) return placed

  const [price, before] = await Promise.all([priceNow(ad.id), ownOrders().catch(() => undefined)])
  if (hasMoved(ad.price, price)) throw new PriceMoved(price)
  try {
    const answer = asRecord(
      await apiPost(`/uc/p2p/submit-${ad.isForBuyers ? 'buy' : 'sell'}-order`, {
        advertisementId: ad.id,
        [ad.isForBuyers ? 'buyAmount' : 'sellAmount']: plain(quantity),
        paymentMethodId: methodId,
        expectedPrice: expectedPriceParam(ad.price),
      }),
    )
    return readText(answer.orderNo) || readText(answer.orderId)
  } catch (failure) {
    const moved = priceMovedFrom(failure)
    if (moved) throw new PriceMoved(moved.price ?? (await priceNow(ad.id)))
    if (!outcomeUnknown(failure) || !before) throw failure
    unconfirmed.set(ad.id, { request, before: new Set(before.map(({ reference }) => reference)) })
    const found = await findUnconfirmed(ad.id).catch(() => undefined)
    if (!found) throw failure
    unconfirmed.delete(ad.id)
    return found
  }
}
