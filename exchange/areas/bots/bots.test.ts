/*
 * Runs each kind of bot except SIGNAL against a started exchange, through the same requests that a
 * client sends. `start` creates and starts a bot and ticks until it should be running; the tests
 * then move the price, tick again so that orders fill and the bot reacts, and read the outcome
 * from the bot's details or state.
 */
import { startExchange } from '../../testing'

type Rows = { id: number; state: string }[]

async function start(type: string, params: object, symbol = 'BTC/USDT', limit = '1000') {
  const exchange = await startExchange()
  const headers = {
    'X-App-Key': 'key',
    'X-App-Version': '1',
    'Content-Type': 'application/x-www-form-urlencoded',
    Authorization: String(exchange.tell('sign-in')),
  }
  const ask = async (path: string, form: Record<string, string>) => {
    const body = new URLSearchParams(form).toString()
    const answer = await fetch(`https://exchange.test/tx/bot/${path}`, { method: 'POST', headers, body })
    return (await answer.json()) as { code: number; message: string; data: never }
  }
  const [baseCoin = '', quoteCoin = ''] = symbol.split('/')
  const made = await ask('create', { type, symbol, baseCoin, quoteCoin, params: JSON.stringify(params) })
  const botId = String(made.data)
  const started = await ask('start', { botId, reserveCoin: quoteCoin, reserveAmount: limit })
  // Stops here with a clear difference if creating or starting was refused, before a test waits
  // for trades.
  expect([made.code, started.code]).toEqual([0, 0])
  // The bot begins in VALIDATING and needs an engine step before it runs.
  exchange.tick()
  exchange.tick()
  return {
    exchange,
    ask: (path: string, form = {}) => ask(path, { botId, ...form }),
    state: () => (exchange.tell('bots') as Rows).find(({ id }) => String(id) === botId)?.state,
    async detail() {
      const { data } = await ask('detail', { botId })
      return data as { orders: { side: string; state: string }[]; analytics: Record<string, string> }
    },
  }
}

/**
 * Nine levels from 60000 to 68000 lie 1000 apart. Their eight slots of 100 need 800, which fits
 * the default limit of 1000.
 */
const grid = { lowerPrice: '60000', upperPrice: '68000', gridCount: '9', perGridQuote: '100' }

test('a grid buys as the price falls, sells as it rises, and gives back what it had put aside', async () => {
  const bot = await start('SPOT_GRID', grid)
  const { exchange } = bot
  const money = exchange.demo.balances.spot.get('USDT')!
  expect(bot.state()).toBe('RUNNING')
  // Purchases waiting at 63000 and above fill here, and the later rise to 66100 passes the sale
  // levels up to 66000.
  exchange.tell('move-price', { coin: 'BTC', price: 62_500 })
  for (let step = 0; step < 3; step++) exchange.tick()
  exchange.tell('move-price', { coin: 'BTC', price: 66_100 })
  for (let step = 0; step < 3; step++) exchange.tick()
  const { orders, analytics } = await bot.detail()
  expect(orders.filter(({ side, state }) => side === 'SELL' && state === 'FILLED').length).toBeGreaterThan(0)
  expect(Number(analytics.realizedPnl)).toBeGreaterThan(0)
  expect(money.frozen.toNumber()).toBeGreaterThan(250)
  await bot.ask('stop')
  exchange.tick()
  expect(bot.state()).toBe('STOPPED')
  // The 250 are frozen without any order of the bot, so exactly this sum must be left once its
  // orders are cancelled.
  expect(money.frozen.toNumber()).toBe(250)
})

test('a recurring buy ends at its spending limit', async () => {
  // An interval of 0 makes a purchase due at every step. Two of 40 fit into 100, and a third would
  // bring the sum to 120.
  const bot = await start('RECURRING_BUY', { perBuyQuote: '40', intervalSeconds: '0' }, 'ETH/USDT', '100')
  for (let step = 0; step < 3; step++) bot.exchange.tick()
  expect(bot.state()).toBe('COMPLETED')
  expect((await bot.detail()).orders).toHaveLength(2)
})

test('an order is sold in slices', async () => {
  // Each of the two slices sells 0.01.
  const twap = { side: 'SELL', sliceCount: '2', intervalSeconds: '0', totalBaseQty: '0.02' }
  const bot = await start('TWAP', twap)
  for (let step = 0; step < 3; step++) bot.exchange.tick()
  expect(bot.state()).toBe('COMPLETED')
  expect((await bot.detail()).orders.map(({ side }) => side)).toEqual(['SELL', 'SELL'])
})

test('whoever averages in sells everything above the average, and begins again', async () => {
  const bot = await start('DCA', {
    ...{ baseOrderQuote: '100', safetyOrderQuote: '100', maxSafetyOrders: '2' },
    ...{ priceDeviationPct: '2', takeProfitPct: '1' },
  })
  const price = bot.exchange.prices.of('BTC')
  // The fall to 0.975 reaches the first safety order at 0.98 but not the second at 0.96. The
  // average is then near 0.99, so a sale 1 percent above it fills at 1.02.
  for (const share of [0.975, 1, 1.02]) {
    bot.exchange.tell('move-price', { coin: 'BTC', price: price * share })
    for (let step = 0; step < 3; step++) bot.exchange.tick()
  }
  const { orders, analytics } = await bot.detail()
  expect(orders.some(({ side, state }) => side === 'SELL' && state === 'FILLED')).toBe(true)
  expect(Number(analytics.realizedPnl)).toBeGreaterThan(0)
})

test('a futures grid opens longs below the price', async () => {
  const bot = await start('FUTURES_GRID', { ...grid, leverage: '3' })
  // Longs waiting at 62000 and above are reached at this price.
  bot.exchange.tell('move-price', { coin: 'BTC', price: 61_500 })
  bot.exchange.tick()
  const { orders, analytics } = await bot.detail()
  expect(orders.filter(({ state }) => state === 'FILLED').length).toBeGreaterThan(0)
  expect(Number(analytics.deployedCapital)).toBeGreaterThan(0)
})
