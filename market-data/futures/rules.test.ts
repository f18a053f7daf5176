import { createFrameOrderTracker } from './frameOrder'
import { defaultParseDepth, defaultParseTicker, defaultParseTrades, parseMarkPricesFrame } from './frames'
import { MarkBook } from './markPrices'
import { pollFetchJson } from './pollFetch'
import { buildStreamSwitchUrl, createStreamSwitchClient, parseStreamSwitch } from './streamSwitch'

test('which frames of a channel are taken, and which are refused', () => {
  const order = createFrameOrderTracker()
  const book = (epoch: unknown, seq: unknown, at: number) =>
    order.accept('fdepth.BTCUSDT', { epoch, seq }, at)
  const first = [book('a', 5, 0), book('a', 4, 1), book('a', 7, 2), book('a', 6, 3), book('b', 1, 10)]
  expect(first).toEqual([true, false, true, false, true])
  // Frames of the older epoch count again once the newer one has been silent for long enough.
  expect([book('a', 9, 5010), book('a', 9, 5011), book('b', 2, 5012)]).toEqual([false, true, true])
  expect([book(3, 9, 5013), book('b', '9', 5013), book('', 1, 5013), book('b', null, 5013)]).toEqual([
    false,
    false,
    true,
    true,
  ])
  expect([book('b', 1, 5014), book('a', 1, 4000)]).toEqual([false, true])
  order.reset('fdepth.BTCUSDT')
  expect(book('a', 0, 5015)).toBe(true)

  const marks = (ts: unknown, at: number, rest = {}) => order.accept('markPrices', { ts, ...rest }, at)
  expect([marks(100, 0), marks(100, 2999), marks('100', 3000), marks(90, 3001), marks(101, 3002)]).toEqual([
    true,
    false,
    true,
    false,
    true,
  ])
  expect([
    marks(0, 9000),
    marks(' ', 9000),
    marks(200, 9000, { marks: null }),
    marks(200, 9000, { type: 'x' }),
  ]).toEqual([false, false, false, false])
})

test('reads books, tickers, trades and marks, and leaves out broken ones', () => {
  const levels = [['0', 1], ['x', 1], ['10.50', '0'], [9], { price: 8, amount: 1 }, [8, '2', 'more']]
  const frame = { ch: 'fdepth.BTCUSDT', ts: '17', age: '15', data: { bids: levels, asks: [] } }
  expect(defaultParseDepth(frame)).toEqual({
    symbol: 'BTCUSDT',
    bidsRaw: [
      ['10.50', '0'],
      ['8', '2'],
    ],
    bids: [
      { price: 10.5, amount: 0 },
      { price: 8, amount: 2 },
    ],
    asksRaw: [],
    asks: [],
    ts: 17,
  })
  expect(defaultParseDepth({ ...frame, ch: 'other.BTCUSDT' })).toBeNull()
  expect(defaultParseDepth({ symbol: 'BTCUSDT', bids: [] })).toBeNull()

  const ticker = {
    type: 'fticker',
    symbol: 'ETHUSDT',
    close: '12.5',
    fundingRate: 0.1,
    nextFundingTime: '17',
  }
  expect(defaultParseTicker(ticker)).toEqual({
    symbol: 'ETHUSDT',
    close: 12.5,
    closeRaw: '12.5',
    volume: 0,
    turnover: 0,
    change: 0,
    chg: 0,
  })
  expect([0, '', undefined].map((close) => defaultParseTicker({ ...ticker, close }))).toEqual([
    null,
    null,
    null,
  ])

  const trades = [null, { price: 0, qty: 1 }, { price: '10', qty: '1', ts: 1700, direction: 'sell' }]
  expect(defaultParseTrades({ trades })).toEqual([
    { id: '0-2', price: '10', qty: '1', priceNum: 10, qtyNum: 1, time: 1700, isBuyerMaker: true },
  ])

  const marks = { BTCUSDT: '12.5' }
  expect(parseMarkPricesFrame({ type: 'markPrices', ts: 1, marks })).toEqual({ ts: 1, marks })
  expect(parseMarkPricesFrame({ type: 'markPrices', ts: 1, marks: [marks] })).toBeNull()
})

test('a mark price is found under any of its names, whoever sent it', () => {
  const book = new MarkBook()
  const ask = (...symbols: string[]) => symbols.map((symbol) => book.resolveFuturesMarkPrice(symbol))
  book.applyMarkMap({ ' btcusdt ': '12.5', ETHUSDT: '', 'SOL/USDT': -1, XRPUSDT: null }, 'gateway')
  expect(ask('BTC/USDT', ' btcusdt', 'ETHUSDT', 'SOL/USDT', 'XRPUSDT', 'BNBUSDT')).toEqual([
    12.5,
    12.5,
    undefined,
    undefined,
    undefined,
    undefined,
  ])
  book.applyMarkMap({ 'BTC/USDT': 13 }, 'polling')
  expect(ask('BTCUSDT')).toEqual([13])
  book.applyMarkMap({ BTCUSDT: 14, NEWUSDT: 1 }, 'gateway')
  expect(ask('BTC/USDT', 'NEW/USDT')).toEqual([14, 1])
  expect(book.resolveFuturesMarkPrice('BTC/USDT', { BTCUSDT: 15 })).toBe(15)
  // ADA was listed later, and its name is written in another way.
  book.applyMarkMap({ BTCUSDT: 14, NEWUSDT: 1, 'ADA/USDT': 2 }, 'gateway')
  expect(ask('ADAUSDT')).toEqual([2])
})

test('the stream switch is on only when it says so, and for as long as that is fresh', async () => {
  expect(buildStreamSwitchUrl('https://api.test:8443/v1?x')).toBe('https://api.test:8443/stream-switch.json')
  expect([buildStreamSwitchUrl(' '), buildStreamSwitchUrl('api.test'), buildStreamSwitchUrl(null)]).toEqual([
    '',
    '',
    '',
  ])
  expect(parseStreamSwitch({ enabled: 'true', groups: { futures: true } })).toBe(false)
  expect(parseStreamSwitch({ enabled: true })).toBe(false)

  let now = 1000
  let document: unknown = { enabled: true, groups: { futures: true, marks: 1 } }
  let asked = 0
  const client = createStreamSwitchClient({
    apiBase: 'https://api.test',
    clock: () => now,
    fetchFn: () => {
      asked++
      return document ? Promise.resolve(Response.json(document)) : Promise.reject(new TypeError('offline'))
    },
  })
  expect([await client.isEnabled(), await client.isEnabled('marks'), asked]).toEqual([true, false, 1])
  now += 300_000
  expect(client.isCachedYesValid()).toBe(true)
  now += 1
  expect(client.isCachedYesValid()).toBe(false)
  document = undefined
  expect([await client.isEnabled(), asked]).toEqual([false, 2])
  document = { enabled: true, groups: { futures: true } }
  now += 10_000
  expect([await client.isEnabled(), asked]).toEqual([false, 2])
  expect([await client.isEnabled('futures', true), asked]).toEqual([true, 3])
  client.invalidate()
  expect(client.isCachedYesValid()).toBe(false)
})

test.each([
  [404, '{}', { distress: false, status: 404 }],
  [429, '{}', { distress: true, status: 429 }],
  [503, '{}', { distress: true, status: 503 }],
  [200, '<html>', { distress: true, message: 'invalid-json' }],
])('a poll answered with %s %s fails as %j', async (status, body, failure) => {
  const answer = () => Promise.resolve(new Response(body, { status }))
  await expect(pollFetchJson('https://api.test/', 100, answer)).rejects.toMatchObject(failure)
})
test('a poll ends in time', async () => {
  const never = () => new Promise<Response>(() => {})
  await expect(pollFetchJson('https://api.test/', 5, never)).rejects.toMatchObject({ message: 'timeout' })
})
