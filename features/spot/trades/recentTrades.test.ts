/*
 * Checks how single trades are read and which service a pair is asked from, then runs
 * `followTrades` against a test exchange. That run needs its order: first the socket has to
 * deliver, so that polling falls silent, and then the socket is cut, so that polling has to take
 * over.
 */
import { startExchange } from '#/exchange/testing'
import { wsManager } from '#/market-data/wsManager'
import { followTrades, mapTrade, tradesPath, type TradesView } from './recentTrades'

test('reads trades of either service', () => {
  // Without an id the row gets time and index, 1700 and 3. A buyer who is the maker means that the
  // taker sold.
  expect(mapTrade({ p: '10.5', q: '2', T: 1700, isBuyerMaker: true }, 3)).toEqual({
    id: '1700-3',
    price: 10.5,
    amount: 2,
    time: 1700,
    side: 'sell',
  })
  expect(mapTrade('{"a":5,"price":1,"amount":"x","time":1,"side":"buy"}', 0)).toMatchObject({
    id: '5',
    amount: 0,
    side: 'buy',
  })
  // Broken JSON, a price of 0, a price that is no number and null all yield no trade.
  expect([mapTrade('{', 0), mapTrade({ p: 0 }, 0), mapTrade({ p: 'x' }, 0), mapTrade(null, 0)]).toEqual([
    undefined,
    undefined,
    undefined,
    undefined,
  ])
  // ETHBTC loses its ending BTC and leaves ETH, a listed coin; NRV is not listed and goes to the
  // candle service.
  expect(tradesPath('ETHBTC')).toMatch(/^\/market\/data\/spot\/trades\?symbol=ETHBTC/)
  expect(tradesPath('NRVUSDT')).toMatch(/^\/market\/data\/candles\/trades/)
})

test('trades run live, and go on by polling while the socket is away', async () => {
  jest.useFakeTimers()
  const exchange = await startExchange()
  let view: TradesView | undefined
  const polls = () => exchange.requests.filter(({ url }) => url.includes('/trades')).length
  /** The exchange answers in real time, whatever the clock of the app says. */
  const until = async (condition: () => boolean) => {
    while (!condition()) {
      // A real `setImmediate` lets network events through, and the next line moves the faked clock
      // by 1 ms so that the app's timers run too.
      await new Promise(jest.requireActual<typeof import('node:timers')>('node:timers').setImmediate)
      await jest.advanceTimersByTimeAsync(1)
    }
  }
  const stop = followTrades('BTCUSDT', (next) => (view = next))
  await until(() => view?.ticks.length === 12 && wsManager.connected)
  exchange.tick()
  await jest.advanceTimersByTimeAsync(1000)
  const atFirst = polls()
  // Ten seconds span two poll intervals of 5000 ms, so an unchanged count shows that live trades
  // hold polling back.
  await jest.advanceTimersByTimeAsync(10_000)
  expect(polls()).toBe(atFirst)

  const live = view!.ticks[0]!
  const { WebSocket } = globalThis
  // Sockets opened from here on go to an address that does not answer, which keeps the app from
  // reconnecting during the rest of the test.
  globalThis.WebSocket = class extends WebSocket {
    constructor() {
      super('wss://exchange.test/nowhere')
    }
  }
  exchange.tell('cut-sockets')
  await until(() => !wsManager.connected)
  for (let step = 0; step < 5; step++) exchange.tick()
  await jest.advanceTimersByTimeAsync(5000)
  await until(() => view!.ticks[0]!.id !== live.id)
  expect(polls()).toBeGreaterThan(atFirst)
  stop()
})
