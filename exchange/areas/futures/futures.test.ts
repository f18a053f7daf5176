/*
 * Tests futures trading from the outside: orders go in as HTTP requests, prices are moved through
 * the exchange's controls, and the wallet, its log and the list of positions are compared
 * afterwards. Each test starts an exchange of its own, cleared of futures and signed in. The
 * concern throughout is money: margin comes back, the log explains changes, withdrawals stop at
 * the limit, and a liquidation costs no more than the margin.
 */
import Big from 'big.js'
import { startExchange } from '../../testing'

type Exchange = Awaited<ReturnType<typeof startExchange>>

async function begin() {
  const exchange = await startExchange()
  exchange.tell('futures-clear')
  const token = String(exchange.tell('sign-in'))
  const headers = {
    'X-App-Key': 'key',
    'X-App-Version': '1',
    Authorization: token,
    'X-Order-Source': 'mobile',
  }
  // A refusal does not throw here; it comes back as an ordinary answer, so tests have to look at
  // the message or data.
  const send = async (path: string, form: Record<string, string>) => {
    const type = { 'Content-Type': 'application/x-www-form-urlencoded' }
    const body = new URLSearchParams(form).toString()
    const answer = await fetch(`https://exchange.test${path}`, {
      method: 'POST',
      headers: { ...headers, ...type },
      body,
    })
    return (await answer.json()) as { code: number; message: string; data: Record<string, unknown> }
  }
  // By default a market order to buy 0.1 BTC at 10x with isolated margin; the changes are spread
  // last and win.
  const order = (changes: Record<string, string> = {}) =>
    send('/tx/futures-order/open', {
      contractCoinId: '101',
      direction: '0',
      type: '0',
      leverage: '10',
      marginMode: 'isolated',
      volume: '0.1',
      currency_name: 'BTC',
      ...changes,
    })
  // Gives the exchange's own balance object and not a copy, which lets a test set the available
  // amount directly.
  const held = (coin = 'USDT') => exchange.demo.balances.futures.get(coin)!
  return { exchange, send, order, held }
}

/** What the wallet log tells has happened to the free balance. */
const logged = (exchange: Exchange, coin: string) =>
  exchange.demo.ledger
    .filter((line) => line.wallet === 'futures' && line.coin === coin)
    .reduce((sum, line) => sum + line.change.toNumber(), 0)

test('every way out of a position gives back its margin, and the log tells of all money', async () => {
  const { exchange, send, order, held } = await begin()
  /** What the free balance holds that the log doesn't know of. */
  const unexplained = (coin: string) => held(coin).available.toNumber() - logged(exchange, coin)
  // The account may start with money that the log doesn't explain. Only a change in this
  // difference by the end would mean that a movement went unlogged.
  const before = [unexplained('USDT'), unexplained('BTC')]
  const isolated = await order()
  const id = String(isolated.data.orderId)
  await order({ marginMode: 'cross', leverage: '50' })
  await order({ type: '1', entrustPrice: '60000', marginMode: 'cross' })
  await order({ contractCoinId: '901', volume: '7', currency_name: 'BTC', direction: '1' })
  // Four orders were sent, but the limit order at 60000 is still waiting and is no position yet.
  expect(exchange.futures.positions()).toHaveLength(3)

  const add = { orderId: id, amount: '100', reqId: 'one' }
  await send('/tx/futures/add-margin', add)
  // Repeats the request with the same reqId: the margin added has to be 100, not 200.
  await send('/tx/futures/add-margin', add)
  expect(exchange.futures.tickets[0]!.added.toNumber()).toBe(100)
  await send('/tx/futures-close/partial', { orderId: id, volume: '0.025' })
  exchange.tell('move-price', { coin: 'BTC', percent: -3 })
  const turned = await send('/tx/futures/reverse', { contractId: '101', direction: '0' })
  expect(turned.data).toMatchObject({ opened: true })
  // The limit order is reached, too.
  exchange.tell('move-price', { coin: 'BTC', price: 59_000 })
  exchange.futures.step()
  expect(exchange.futures.entrusts[0]!.status).toBe('filled')

  // Loops over a copy, so that it doesn't depend on what closing does to the list.
  for (const ticket of [...exchange.futures.tickets]) exchange.futures.close(ticket)
  expect([held().frozen.toNumber(), held('BTC').frozen.toNumber()]).toEqual([0, 0])
  expect(unexplained('USDT')).toBeCloseTo(before[0]!, 6)
  expect(unexplained('BTC')).toBeCloseTo(before[1]!, 8)
})

test('no more leaves the wallet than it reports as withdrawable, which is less while a position loses', async () => {
  const { exchange, send, order, held } = await begin()
  await order({ marginMode: 'cross' })
  exchange.tell('move-price', { coin: 'BTC', percent: -3 })
  const most = exchange.futures.withdrawable(exchange.demo, 'USDT')
  // A fall of 3 percent costs 0.1 BTC 0.003 of the coin's price, which is more than 100 USDT once
  // BTC stands above about 33,334.
  expect(most.toNumber()).toBeLessThan(held().available.toNumber() - 100)
  const way = { currency_id: 'USDT', currency_name: 'USDT', from_field: 'futures', to_field: 'spot' }
  const transfer = async (amount: string) => (await send('/uc/v2/asset/changev3', { ...way, amount })).message
  // The excessive amount goes first, while the full sum is still there, so its refusal shows the
  // limit itself and not an emptied wallet.
  expect(await transfer(most.plus(1).toFixed())).toBe('Insufficient balance')
  expect(await transfer(most.toFixed())).toBe('success')
})

test('all the money there is buys a cheap coin, to the last digit', async () => {
  const { exchange, order, held } = await begin()
  const { id } = exchange.futures.contracts.find(({ symbol }) => symbol === 'PEPE/USDT')!
  // The volume is worth 35,823.38 at 0.00001, so at 10x its margin is 3582.34. That leaves 17.91
  // of the 3600.25, which is 0.05 percent of the value, and a rounding error in the last digits
  // would be enough to refuse the order.
  held().available = new Big('3600.25')
  const limit = { contractCoinId: `${id}`, currency_name: 'PEPE', type: '1', entrustPrice: '0.00001' }
  const answer = await order({ ...limit, volume: '3582338308.45771144' })
  expect(answer.message).toBe('success')
})

// The last two numbers are price changes in percent: at the first the position has to survive, at
// the second it has to be gone. Counted in coins at 10x, the margin is used up at a fall of 9.1 or
// a rise of 11.1 percent instead of 10, which is why the coin-margined limits are not symmetrical.
test.each([
  ['long', 'BTC/USDT', '0', -9.4, -9.6],
  ['short', 'BTC/USDT', '1', 9.4, 9.6],
  ['short of a cheap coin', 'PEPE/USDT', '1', 9.4, 9.6],
  // Counted in coins, a loss grows faster than the price falls, and more slowly than it rises.
  ['coin-margined long', 'BTCUSD', '0', -8.5, -8.8],
  ['coin-margined short', 'BTCUSD', '1', 10.4, 10.7],
])(
  'a %s at 10x is liquidated near its margin, and costs no more',
  async (_kind, wanted, direction, near, there) => {
    const { exchange, order, held } = await begin()
    const { id, coin, settle, isInverse } = exchange.futures.contracts.find(
      ({ symbol }) => symbol === wanted,
    )!
    const price = exchange.prices.of(coin)
    // Apart from the coin-margined contracts, the position is worth about 6000 at any coin price,
    // so cheap and dear coins are tested at the same size.
    const volume = isInverse ? '5' : (6000 / price).toFixed(4)
    await order({ contractCoinId: `${id}`, currency_name: coin, direction, volume })
    const margin = exchange.futures.tickets[0]!.margin.toNumber()
    // Noted after opening, when the margin has already left the free balance. Finding the same
    // amount after the liquidation shows that nothing beyond the margin was lost.
    const free = held(settle).available.toNumber()
    exchange.tell('move-price', { coin, price: price * (1 + near / 100) })
    exchange.futures.step()
    expect(exchange.futures.tickets).toHaveLength(1)
    // Counted from the starting price again, not from the price of the first move.
    exchange.tell('move-price', { coin, price: price * (1 + there / 100) })
    exchange.futures.step()
    expect(exchange.futures.closings).toMatchObject([{ kind: 'liquidated' }])
    expect(held(settle).available.toNumber()).toBeCloseTo(free, 8)
    // With a margin of zero the comparison above would prove nothing.
    expect(margin).toBeGreaterThan(0)
  },
)
