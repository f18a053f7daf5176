import Big from 'big.js'
import { asRecord, exactNumber, readText } from '#/core/answers/readAnswer'
import { plain, readDecimal } from '#/core/format/amount'

/** The price that the user has read. The exchange refuses the order when it has moved since. */
export function expectedPriceParam(price: Big | number | string): string | undefined {
  const number = price instanceof Big ? price : exactNumber(price)
  if (number === undefined || !new Big(number).gt(0)) return undefined
  return plain(new Big(number).round(8, Big.roundHalfUp))
}

const MARK = 'PRICE_MOVED'

/** Whether an order was refused because its price has changed, and to what, where the exchange says so. */
export function priceMovedFrom(failure: unknown): { price: Big | undefined } | undefined {
  const { message, code, status, data } = asRecord(failure)
  const details = asRecord(data)
  const told = exactNumber(details.price) ?? 0
  const price = told > 0 ? readDecimal(details.price) : undefined
  const isMarked = details.code === MARK || details.reason === MARK || readText(message).includes(MARK)
  const isConflict = code === 409 || status === 409
  return isMarked || (isConflict && price) ? { price } : undefined
}

/** More than half a per cent: then the user has to see the new total first. */
export const hasMoved = (shown: Big, now: Big): boolean =>
  shown.gt(0) && now.gt(0) && now.minus(shown).abs().div(shown).gt(0.005)

/** No order was placed: the form shows the new price and waits for another press. */
export class PriceMoved extends Error {
  readonly price: Big | undefined
  constructor(price: Big | undefined) {
    super('')
    this.price = price
  }
}
