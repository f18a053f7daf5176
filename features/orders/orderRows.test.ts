/*
 * Checks how raw records become the rows of the order lists, without a screen or a request. Each
 * record names just the fields that matter to its case, so the missing ones test the fallbacks.
 * Numbers also come as text and some names in a second spelling, and the mappers have to take
 * both.
 */
import { startView } from './orderMarkets'
import { fmtOrderTime, fmtTime } from './orderTime'
import {
  isStock,
  mapConvertRow,
  mapForexClosedRow,
  mapForexOpenRow,
  mapOptionOrderRow,
  mapP2POrderRow,
  readExtraRows,
} from './others/extraRows'
import { mapFuturesOrderRow } from './trades/futuresRows'
import { mapMarginOrderRow } from './trades/marginRows'
import { hasCloses, statusLook } from './trades/orderRow'
import { mapSpotOrderRow } from './trades/spotRows'

// No link, an unknown one, a known one, and conversions, which turn 'open' into 'history'.
test.each([
  [{}, 'spot', 'open'],
  [{ tab: 'shares', scope: 'past' }, 'spot', 'open'],
  [{ tab: 'futures', scope: 'history' }, 'futures', 'history'],
  [{ tab: 'convert', scope: 'open' }, 'convert', 'history'],
])('the link %j opens %s, %s', (link, market, scope) => expect(startView(link)).toEqual({ market, scope }))

// The status alone makes the first row 'partial', although nothing counts as filled. In the last
// DOGE row `amount2` is missing: 400 coins are more than the amount of 100, but that is USDT, so
// the order must not pass for filled.
test.each([
  [{ status: 4, filledQuantity: 0 }, 'partial'],
  [{ status: 2, amount: 1, filledQuantity: 0.5 }, 'partialCancelled'],
  [{ status: 'CANCELED', amount: 1 }, 'cancelled'],
  [{ status: 2, amount: 1, cancelReason: 'SYSTEM_ENDED' }, 'expired'],
  // 400 DOGE bought of the 800 that 100 USDT were to buy.
  [{ status: 2, direction: 0, type: 0, amount: 100, amount2: 800, filled: 400 }, 'partialCancelled'],
  [{ status: 2, direction: 0, type: 'MARKET_PRICE', amount: 100, filled: 400 }, 'partialCancelled'],
  [{ status: 1 }, 'filled'],
  [{ status: 3 }, 'expired'],
  [{ status: 0, filled: '0.1' }, 'partial'],
])('the past spot order %j is %s', (record, statusKey) =>
  expect(mapSpotOrderRow(record, 'history').statusKey).toBe(statusKey),
)

test('spot orders show coins, not the money to spend, and the price that says most', () => {
  // The 100 are USDT to spend, so `amount2` gives the coins. The price of 0 and the empty average
  // give way to `openPrice`, which fits: 100 / 50000 = 0.002.
  const row = mapSpotOrderRow(
    {
      orderId: 7,
      coinSymbol: 'BTC/USDT',
      direction: 0,
      type: 'MARKET_PRICE',
      amount: 100,
      amount2: '0.002',
      price: 0,
      avgFillPrice: null,
      openPrice: '50000',
      cancelRequestedAt: 5,
    },
    'open',
  )
  expect(row).toMatchObject({ id: '7', pair: 'BTC/USDT', type: 'market', amount: 0.002, price: 50000 })
  expect(statusLook(row)?.key).toBe('wallet.orders.cancelling')
  // The average fill price goes before the stop price.
  const filled = mapSpotOrderRow({ price: '0', avgFillPrice: '51000', stopPrice: 49000, type: 2 }, 'open')
  expect(filled).toMatchObject({ price: 51000, type: 'stop-market' })
  expect(statusLook(filled)?.key).not.toBe('wallet.orders.cancelling')
})

test('futures orders, margined in USDT or in coins', () => {
  // The trigger price of 95.5 is shown, not the 90 of the order itself. A missing result stays
  // undefined and doesn't become 0.
  const stop = mapFuturesOrderRow(
    { id: 1, symbol: 'BTC', direction: 0, type: 2, triggerPrice: '95.5', entrustPrice: 90, volume: 2 },
    'open',
  )
  expect(stop).toMatchObject({
    pair: 'BTC/USDT',
    side: 'long',
    price: 95.5,
    filled: 0,
    statusKey: 'open',
    futures: { pnl: undefined, isInverse: false },
  })
  expect(hasCloses(stop)).toBe(false)

  // Nothing is left in `volume`, so all 10 count as filled. 10 contracts with a `shareNumber` of
  // 10 make 100, and 100 / 250 = 0.4 ETH. A result of 0 is a known one and is kept.
  const inverse = mapFuturesOrderRow(
    {
      symbol: 'ETHUSD',
      contractType: 1,
      status: '4',
      volume: 0,
      originalVolume: 10,
      shareNumber: '10',
      openPrice: 250,
      direction: '1',
      profitAndLoss: 0,
    },
    'history',
  )
  expect(inverse).toMatchObject({ pair: 'ETHUSD', side: 'short', filled: 10, statusKey: 'filled' })
  expect(inverse.futures).toMatchObject({ pnl: 0, coinQty: 0.4, baseCoin: 'ETH' })
  // A pair that already names USDT doesn't get it twice, and a missing status is not guessed.
  expect(mapFuturesOrderRow({ symbol: 'BTC/USDT', settleCoin: 'USDT' }, 'history')).toMatchObject({
    pair: 'BTC/USDT',
    statusKey: 'unknown',
  })
})

// The joined symbol is split into a pair, a rejected order reads as cancelled, and the stop price
// stands in for a price of 0.
test('margin orders', () =>
  expect(
    mapMarginOrderRow({
      pairSymbol: 'ethusdt',
      side: 'buy',
      status: 'REJECTED',
      walletType: 'ISOLATED',
      oco_group_id: 3,
      price: 0,
      stopPrice: '2900',
    }),
  ).toMatchObject({
    pair: 'ETH/USDT',
    side: 'buy',
    type: 'limit',
    statusKey: 'cancelled',
    price: 2900,
    margin: { marginMode: 'isolated', ocoGroupId: '3' },
  }))

/**
 * Joins each figure with its tone, so that one comparison covers both, as in '+1.23 up'.
 */
const values = ({ cells }: { cells: { value: string; tone?: string | undefined }[] }) =>
  cells.map(({ value, tone }) => (tone ? `${value} ${tone}` : value))

test('forex positions, options and stocks', () => {
  expect(values(mapForexOpenRow({ volume: '0.5', openPrice: 1.0855 }))).toEqual(['0.5', '1.08550', '--'])
  expect(values(mapForexOpenRow({ unrealizedPnl: 1.234 }))[2]).toBe('+1.23 up')
  // A closing price of 0 means none, and an empty closing time falls back to the opening one.
  const closed = mapForexClosedRow({
    closePrice: 0,
    realizedPnl: '-2',
    closedAt: '',
    openedAt: '2026-03-07 09:05:00',
  })
  expect(values(closed)).toEqual(['0', '--', '-2.00 down'])
  expect(closed.time).toBe(fmtTime('2026-03-07T09:05:00'))

  expect(mapOptionOrderRow({ type: 1, status: 5 }, 'options')).toMatchObject({
    side: { text: 'call', up: true },
  })
  expect(mapOptionOrderRow({ type: 0 }, 'stocks').side).toEqual({ text: 'down', up: false })
  // A status of 0 hides the profit, even though the record has one.
  expect(values(mapOptionOrderRow({ status: 0, factProfits: 9, quantity: 5 }, 'options'))).toEqual([
    '--',
    '5',
    '--',
  ])
  expect(values(mapOptionOrderRow({ status: 2, factProfits: -5, seconds: 60 }, 'options'))).toEqual([
    '60',
    '0',
    '-5.00 down',
  ])
  // The profit itself has no sign here: `profitResult` of -1 turns 25 into a loss. A time without
  // a zone is read as UTC for these orders, unlike the forex times above.
  const lost = { status: 2, profitResult: -1, factProfits: '25', createdAt: '2026-03-07T09:05:00' }
  expect(values(mapOptionOrderRow(lost, 'stocks'))[2]).toBe('-25.00 down')
  expect(mapOptionOrderRow(lost, 'stocks').time).toBe(fmtTime('2026-03-07T09:05:00Z'))
  expect(mapOptionOrderRow({ ...lost, profitResult: '11' }, 'stocks').status?.text).toBe('settled')
  expect([{ category: '1' }, { category: 0 }].map(isStock)).toEqual([true, false])
})

test('each movement of a conversion stands for itself', () => {
  expect(values(mapConvertRow({ changeVal: 12.25, memo: 'x' }, '1-0'))).toEqual(['+12.25 up', 'x'])
  expect(values(mapConvertRow({ change_val: '-0.5', coin_name: 'BTC' }, '1-0'))).toEqual(['-0.5 down', '--'])
  // Without an id the key comes from the place handed in.
  expect([mapConvertRow({}, '2-3').key, mapConvertRow({ id: 4 }, '2-3').key]).toEqual(['cv-2-3', 'cv-4'])
})

// `isBuyer` goes first, then `buyerId` compared with the person, and `direction` only when both
// are missing. So the second row is a sale, although direction 2 alone means buying.
test.each([
  [{ isBuyer: false, buyerId: 7 }, 'sell'],
  [{ buyerId: 8, direction: 2 }, 'sell'],
  [{ buyerId: '7' }, 'buy'],
  [{ direction: 2 }, 'buy'],
  [{ direction: 1 }, 'sell'],
])('in the P2P order %j person 7 is the one to %s', (row, side) =>
  expect(mapP2POrderRow(row, 7).side?.text).toBe(side),
)

test('P2P orders lead to their screen, and running ones are no history', () => {
  // The space and the slash are encoded, so the order number stays one segment of the path.
  expect(mapP2POrderRow({ orderNo: 'P 2/1', id: 5, merchantUid: 77 }, 0)).toMatchObject({
    href: '/p2p/order/P%202%2F1',
    key: 'p2p-5',
  })
  expect(values(mapP2POrderRow({ merchantUid: 77 }, 0))[2]).toBe('#77')
  expect(mapP2POrderRow({}, 0).href).toBeUndefined()
  // Five go in and three come out: running orders are dropped, while one whose status has no text
  // is kept.
  const rows = [0, '1', 7, 8, 9].map((status, id) => ({ id, status }))
  const shown = readExtraRows('p2p', 'history', rows, { page: 1, userId: 0 })
  expect(shown.map(({ status }) => status?.text)).toEqual(['cancelled', 'completed', undefined])
})

test('times are of this phone unless they name their zone', () => {
  // Months count from 0 in `Date`, so 2 is March.
  expect(fmtOrderTime('2026-03-07T09:05:00')).toBe(fmtOrderTime(new Date(2026, 2, 7, 9, 5).getTime()))
  // Digits in a string are read as milliseconds since 1970.
  expect(fmtTime(String(Date.UTC(2026, 2, 7)))).toBe(fmtOrderTime('2026-03-07T00:00:00Z'))
  // 0 and an empty text mean no time; a text that is no date is shown as it came.
  expect([fmtOrderTime(0), fmtOrderTime(''), fmtOrderTime('soon')]).toEqual(['--', '--', 'soon'])
})
