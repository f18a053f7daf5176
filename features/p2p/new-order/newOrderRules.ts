import Big from 'big.js'
import { asRecord, exactNumber, readList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { divideDown, positive, readAmount, readDecimal } from '#/core/format/amount'
import { hasId, priceOfAd } from '#/features/p2p/market/adRecord'
import { methodLine } from '#/features/p2p/payment-methods/methodForms'
import type { PaymentMethod } from '#/features/p2p/payment-methods/paymentMethods'
import { canonPaymentType } from '#/features/p2p/payment-methods/paymentTypes'
import { readOneLine } from '#/features/p2p/readRecord'

/** An account on which the money can arrive. */
export interface OrderPayChoice {
  id: string
  methodType: string
  detail: string
}

export interface OrderAd {
  id: string
  /** The advertiser sells, so the user buys. */
  isForBuyers: boolean
  coin: string
  fiat: string
  price: Big
  surplus: Big
  /** In the fiat currency; 0 is no limit. */
  minAmount: Big
  maxAmount: Big
  /** Minutes to pay in. */
  dealTime: number
  remark: string
  merchantName: string
  paymentMethods: OrderPayChoice[]
}

export function mapOrderAd(ad: ServerRecord): OrderAd {
  const minutes = Math.trunc(readDecimal(ad.dealTime).toNumber())
  return {
    id: readText(ad.id),
    isForBuyers: exactNumber(ad.direction ?? 0) !== 0,
    coin: readText(ad.currencyName),
    fiat: readText(ad.fiatCurrency) || readText(ad.paymentCurrency) || 'USD',
    price: priceOfAd(ad),
    surplus: readDecimal(ad.surplusAmount),
    minAmount: readDecimal(ad.minAmount),
    maxAmount: readDecimal(ad.maxAmount),
    dealTime: minutes || 15,
    remark: readText(ad.remark),
    merchantName: readOneLine(ad.merchantName, asRecord(ad.trader).name),
    paymentMethods: readList(ad.paymentMethods)
      .filter(({ id }) => hasId(id))
      .map((row) => ({
        id: readText(row.id),
        methodType: readText(row.methodType),
        detail: readOneLine(row.label),
      })),
  }
}

/** A buyer pays to an account of the ad; a seller is paid to one of their own, of a type that the ad takes. */
export function payChoices(ad: OrderAd, own: readonly PaymentMethod[] | undefined): OrderPayChoice[] {
  if (ad.isForBuyers) return ad.paymentMethods
  const types = new Set(ad.paymentMethods.map(({ methodType }) => canonPaymentType(methodType)))
  return (own ?? [])
    .filter(
      ({ usable, methodType }) => usable && (types.size === 0 || types.has(canonPaymentType(methodType))),
    )
    .map((method) => ({ id: method.id, methodType: method.methodType, detail: methodLine(method) }))
}

/** What the amount is typed in: money or the coin. */
export type Unit = 'fiat' | 'crypto'

export interface Sums {
  /** In the coin. */
  quantity: Big
  total: Big
}

const NONE = new Big(0)

/** The smallest amount that is traded: worth several cents where a coin costs millions. */
const SMALLEST = new Big('0.00000001')

export function sumsOf({ price, minAmount }: OrderAd, unit: Unit, typed: string): Sums {
  const entered = readAmount(typed) ?? NONE
  if (unit === 'crypto') {
    // Orders have eight decimals. Rounded up, a whole balance would be more than the user has.
    const quantity = entered.round(8, Big.roundDown)
    return { quantity, total: quantity.times(price) }
  }
  if (!price.gt(0)) return { quantity: NONE, total: entered }
  const cut = divideDown(entered, price, 8)
  const missesMinimum = entered.gte(minAmount) && cut.times(price).lt(minAmount)
  return { quantity: missesMinimum ? cut.plus(SMALLEST) : cut, total: entered }
}

/**
 * The quantity to send. The price may have moved a little since the user read it, and a sum of money is ordered as it was
 * typed. `now` is the ad as it was just read, without a price if that failed; `balance` is what the user has of the coin, if
 * known: nobody can sell more.
 */
export function quantityNow(ad: OrderAd, now: OrderAd, unit: Unit, typed: string, balance?: Big): Big {
  const { quantity: shown } = sumsOf(ad, unit, typed)
  if (!now.price.gt(0)) return shown
  let { quantity } = sumsOf(now, unit, typed)
  // At a lower price, a sum may buy a little more than the ad holds, or the seller has: then all of that is traded. Where
  // there is less than was shown, the exchange refuses the order: nobody trades less without knowing.
  for (const limit of [now.surplus, now.isForBuyers ? undefined : balance])
    if (limit?.gte(shown) && limit.lt(quantity)) quantity = limit.round(8, Big.roundDown)
  return quantity
}

export type AmountProblem = 'invalid' | 'belowMin' | 'aboveMax' | 'exceedsSurplus'

export function amountProblem(ad: OrderAd, unit: Unit, typed: string): AmountProblem | undefined {
  if (typed.trim() === '') return undefined
  if (!positive(typed)) return 'invalid'
  const { quantity, total } = sumsOf(ad, unit, typed)
  if (total.lt(ad.minAmount)) return 'belowMin'
  if (ad.maxAmount.gt(0) && total.gt(ad.maxAmount)) return 'aboveMax'
  return quantity.gt(ad.surplus) ? 'exceedsSurplus' : undefined
}
