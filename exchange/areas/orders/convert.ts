/*
 * Quotes a rate between two coins, converts at that rate within the spot wallet, and lists past
 * conversions. Both the quote and the conversion use rateOf, so they differ only by price changes
 * in between and by rounding. There is no list of orders: history is read from the person's ledger
 * by its kind.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { ledgerRow, newestFirst } from '../wallet/ledgerRows.ts'

/** What the exchange keeps of each conversion, in the place of a fee. */
const SPREAD = 0.0005
/**
 * The same text marks the entries when converting and finds them again for the history, so both
 * must use this constant.
 */
const KIND = 'flash_exchange'

/** One coin into another at the exchange's own rate. */
export default function convert(exchange: Exchange): void {
  const { prices } = exchange
  let done = 0

  // A coin without a price is refused first, which also avoids dividing by 0. From a coin at 2400
  // into one at 1, the rate is 2400 × 0.9995, or 2398.8.
  function rateOf(from: string, to: string): Big {
    if (!prices.of(from) || !prices.of(to)) throw refuse(500, `${from} can't be converted into ${to}`)
    return new Big(prices.of(from)).div(prices.of(to)).times(1 - SPREAD)
  }

  exchange.get('/market/convert/price', { session: 'none', query: ['fromUnit', 'toUnit'] }, ({ query }) =>
    rateOf(query.fromUnit!, query.toUnit!).round(12).toFixed(),
  )

  exchange.post(
    '/uc/v2/asset/flash-exchange-v3',
    { session: 'needed', form: ['from_field', 'to_field', 'amount'] },
    ({ person, form }) => {
      const [from, to] = [form.from_field!, form.to_field!]
      const amount = readSum(form.amount)
      if (from === to) throw refuse(500, 'Choose two different coins')
      // Rounding down after multiplying keeps the exchange from paying out more than the rate
      // gives.
      const got = rateOf(from, to).times(amount).round(8, Big.roundDown)
      const reason = { kind: KIND, number: `C${70_001 + done}`, memo: `Convert ${from} to ${to}` }
      // The payment comes first, and the other coin is credited only once it has succeeded.
      if (!move(person, 'spot', from, amount.times(-1), reason)) throw refuse(500, 'Insufficient balance')
      move(person, 'spot', to, got, reason)
      // Refused conversions don't use up a number. Both moves of one conversion carry the same
      // one, starting with C70001.
      done += 1
    },
  )

  exchange.get(
    '/uc/convert/orders',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person, query }) => {
      const mine = newestFirst(person).filter(({ kind }) => kind === KIND)
      return {
        records: pageOf(mine, query).map(({ at, ...entry }) => ({
          ...ledgerRow({ at, ...entry }),
          createTime: new Date(at).toISOString(),
        })),
      }
    },
  )
}
