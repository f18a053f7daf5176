/*
 * Turns a spot record, whose fields arrive under several names and codes, into the `OrderRow` that
 * the markets share. Type and side come first, because they decide whether `amount` is money or
 * coins, and with that what `spotStatus` may compare the fill to. The status is then needed to
 * look up the cancel reason, which can in turn make a cancelled order read as expired.
 */
import { entryOf, firstPresent, readNumber, readText } from '#/core/answers/readAnswer'
import type { OrderScope } from '#/features/orders/orderMarkets'
import { fmtOrderTime } from '#/features/orders/orderTime'
import { isSpotCancelRequested, type SpotOrderRecord } from '#/features/spot/orders/orderRows'
import { systemCancelReason } from '#/features/spot/orders/systemCancels'
import type { OrderRow, StatusKey } from './orderRow'
import { resolveMobileSpotFeeShown } from './tradeFigures'

const types: Record<string, string> = {
  '0': 'market',
  MARKET: 'market',
  MARKET_PRICE: 'market',
  '2': 'stop-market',
  STOP_MARKET: 'stop-market',
  '3': 'trailing',
  TRAILING_STOP: 'trailing',
}

export function mapSpotOrderRow(record: SpotOrderRecord, scope: OrderScope): OrderRow {
  const number = (...names: string[]) => readNumber(firstPresent(record, ...names))
  // A type that is not in the table counts as a limit order, and below, a direction other than '0'
  // or 'BUY' counts as a sale.
  const type = entryOf(types, readText(record.type)) ?? 'limit'
  const side = ['0', 'BUY'].includes(readText(record.direction)) ? 'buy' : 'sell'
  const amount = number('amount')
  const filled = number('filledQuantity', 'tradedAmount', 'filled')
  // A purchase at market price has the money to spend as its `amount`, and the estimated coins as `amount2`.
  const spendsMoney = side === 'buy' && type !== 'limit'
  const wanted = spendsMoney ? number('amount2') : 0
  // Money must not be compared with coins. If 100 was to be spent and 500 coins were filled before
  // the cancel, 500 < 100 would be false and the fill would go unmentioned.
  const status = spotStatus(record.status, filled, spendsMoney ? 0 : amount, scope)
  const reason = systemCancelReason(record, status)
  const { feeShown, feeCoin } = resolveMobileSpotFeeShown(record)
  return {
    id: readText(firstPresent(record, 'id', 'orderId')),
    pair: (typeof record.symbol === 'string' && record.symbol) || readText(record.coinSymbol) || '--/--',
    side,
    type,
    price: number('price') || number('avgFillPrice', 'openPrice') || number('stopPrice'),
    amount: wanted > 0 ? wanted : amount,
    filled,
    time: fmtOrderTime(firstPresent(record, 'createDate', 'createTime', 'time')),
    statusKey: status === 'cancelled' && reason ? 'expired' : status,
    spot: {
      systemCancelReason: reason,
      feeShown,
      feeShownCoin: feeCoin,
      cancelRequested: isSpotCancelRequested(record),
    },
  }
}

/** `amount` is in coins, and 0 for purchases at market price: if they were cancelled, any fill counts as a part. */
function spotStatus(code: unknown, filled: number, amount: number, scope: OrderScope): StatusKey {
  const waiting = filled > 0 ? 'partial' : 'open'
  // In the open list the server's code is not consulted: the fill alone tells 'open' from
  // 'partial'.
  if (scope === 'open') return waiting
  switch (readText(code)) {
    case '4':
    case 'PARTIALLY_FILLED':
      return 'partial'
    case '2':
    case 'CANCELED':
    case 'CANCELLED':
      // With an amount of 10, a fill of 4 gives 'partialCancelled', while a fill of 0 or of 10
      // gives 'cancelled'.
      return filled > 0 && (amount <= 0 || filled < amount) ? 'partialCancelled' : 'cancelled'
    case '1':
    case 'COMPLETED':
      return 'filled'
    case '3':
      return 'expired'
    default:
      return waiting
  }
}
