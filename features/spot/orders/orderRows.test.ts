/*
 * Feeds raw exchange records, with numbers as text and with codes or names, through the order
 * mappers and compares the rows that come out. Open orders need `mapOpenOrder` alone. Past orders
 * go through `mapHistoryOrder` and then `historyStatus`, because the status shown depends on the
 * traded amount and the cancel reason as well as on the code.
 */
import {
  historyStatus,
  isOfPair,
  isSpotCancelRequestResponse,
  mapHistoryOrder,
  mapOpenOrder,
  orderTime,
} from './orderRows'

/**
 * Type 0 reads as market and direction 0 as buy, so `amount` is 100 of money and `amount2` is the
 * 0.002 coins the row should show.
 */
const marketBuy = { type: 0, direction: 0, amount: 100, amount2: 0.002 }

// `toMatchObject` compares just the fields a row names. Half filled is 0.001 of 0.002 coins, hence
// 50 per cent. With `amount2` at 0 the mapper falls back to the 100 of money and sets
// `quoteAmount`.
test.each([
  ['a purchase shows its coins', marketBuy, { amount: 0.002, quoteAmount: false, pct: 0, type: 'market' }],
  ['a purchase that is half filled', { ...marketBuy, filled: '0.001' }, { pct: 50 }],
  ['a purchase by money alone', { ...marketBuy, amount2: 0 }, { amount: 100, quoteAmount: true }],
  [
    'names instead of codes',
    {
      orderId: 7,
      coinSymbol: 'BTC',
      direction: 'SELL',
      type: 'TRAILING_STOP',
      amount: '2',
      tradedAmount: '1',
    },
    { id: '7', pair: 'BTC', side: 'sell', type: 'trailing', amount: 2, filled: 1, pct: 50 },
  ],
  [
    'a stop has its trigger as price',
    { type: '2', price: '0', stopPrice: '650.5' },
    { type: 'stop', price: 650.5 },
  ],
  [
    'a trailing order has its own price',
    { type: 3, price: 640, stopPrice: 650, symbol: '', coinSymbol: 'BTC/USDT' },
    { price: 640, pair: 'BTC/USDT' },
  ],
  ['a sale has its coins as amount', { ...marketBuy, direction: 1 }, { amount: 100, quoteAmount: false }],
  ['a cancel that is under way', { cancelRequestedAt: '2026-03-07' }, { cancelRequested: true }],
  ['a cancel that nobody asked for', { cancelRequestedAt: ' NULL ' }, { cancelRequested: false }],
  ['nothing at all', {}, { id: '', pair: '--', side: 'buy', type: 'limit', price: 0, pct: 0, time: '' }],
])('%s', (_name, record, row) => expect(mapOpenOrder(record)).toMatchObject(row))

// Code 4 with a known reason and nothing traded is expired; with 0.5 traded the same reason turns
// into SYSTEM_ENDED_PARTIAL. A reason that is no known code, such as whim, is dropped.
test.each([
  [{ status: 1, tradedAmount: '1' }, 'filled', undefined],
  [{ status: 'COMPLETED', filledQuantity: 1 }, 'filled', undefined],
  [{ status: 2 }, 'cancelled', undefined],
  [{ status: 'CANCELED', cancelReason: 'whim' }, 'cancelled', undefined],
  [{ status: 4, cancelReason: 'system_ended ' }, 'expired', 'SYSTEM_ENDED'],
  [
    { status: 4, cancel_reason: 'SYSTEM_ENDED', tradedAmount: 0.5 },
    'partiallyFilledCancelled',
    'SYSTEM_ENDED_PARTIAL',
  ],
  [
    { status: 2, cancelReason: 'SYSTEM_ENDED', filled: 400 },
    'partiallyFilledCancelled',
    'SYSTEM_ENDED_PARTIAL',
  ],
  [{ status: 3 }, 'expired', undefined],
  [{ status: 3, tradedAmount: 0.1 }, 'partiallyFilledCancelled', undefined],
  [{ status: 1 }, 'closed', undefined],
])('the past order %j is %s (%s)', (record, status, reason) => {
  const row = mapHistoryOrder(record)
  expect([historyStatus(row), row.systemCancelReason]).toEqual([status, reason])
})

test('finds the orders of a pair however it is written', () => {
  // BTC matches as the part before the slash, and BTCUSDT once both sides have lost theirs.
  const belongs = (pair: string) => isOfPair(mapOpenOrder({ symbol: pair }), 'BTC/USDT')
  expect(['BTC/USDT', 'BTC', 'BTCUSDT', 'ETH/USDT', 'BTC/USDC'].map(belongs)).toEqual([
    true,
    true,
    true,
    false,
    false,
  ])
})

// Either the message or a request time in `data` is enough; the text 0 counts as no time.
test.each([
  [{ message: ' Cancel Requested ' }, true],
  [{ message: 'success', data: { cancelRequestedAt: 1700000000000 } }, true],
  [{ message: 'success', data: { cancelRequestedAt: '0' } }, false],
  [{ message: 'success', data: null }, false],
  [null, false],
])('the answer %j means that the cancel is still to come: %s', (envelope, later) =>
  expect(isSpotCancelRequestResponse(envelope)).toBe(later),
)

test('writes times on this phone’s clock, and other words as they came', () => {
  expect(['2026-03-07 09:05:44', '2026-03-07T23:59:00', 'yesterday', ''].map(orderTime)).toEqual([
    '03/07 09:05',
    '03/07 23:59',
    'yesterday',
    '--',
  ])
})
