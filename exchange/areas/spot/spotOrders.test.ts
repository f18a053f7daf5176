/*
 * Plays a client that trades over HTTP on one account: a market purchase, a limit purchase that is
 * partly filled and then cancelled, one that is too large, and a stop that keeps waiting. The
 * steps build on each other's balances and open orders, so their order matters.
 */
import Big from 'big.js'
import { startExchange } from '../../testing'

test('spot orders fill, rest and end without losing a cent', async () => {
  const exchange = await startExchange()
  const headers = {
    'X-App-Key': 'key',
    'X-App-Version': '1',
    'X-Order-Source': 'mobile',
    'Content-Type': 'application/x-www-form-urlencoded',
    Authorization: String(exchange.tell('sign-in')),
  }
  // With a form this posts, without one it gets.
  const ask = async (path: string, form?: Record<string, string>) => {
    const post = { method: 'POST', body: new URLSearchParams(form).toString() }
    const answer = await fetch(`https://exchange.test${path}`, { headers, ...(form && post) })
    return (await answer.json()) as { code: number; message: string; data: Record<string, unknown> }
  }
  // USDT comes as an object with a balance, other coins as a bare value.
  const balance = async (coin: string) => {
    const { data } = await ask(`/tx/spot/balance?coin=${coin}`)
    return Number(coin === 'USDT' ? data.balance : data)
  }
  const limit = { symbol: 'BTC/USDT', direction: '0', type: '1', timeInForce: 'GTC' }
  const [money, coins] = [await balance('USDT'), await balance('BTC')]
  const price = exchange.prices.of('BTC')

  const bought = await ask('/tx/spot/add', {
    ...limit,
    type: '0',
    amount: (price * 0.01).toFixed(2),
    amount2: '0.01',
  })
  expect(bought.data.status).toBe(1)
  const spent = money - (await balance('USDT'))
  // The amount is money to spend and the fee of 0.1 % comes on top; the last cent allows for
  // rounding the amount.
  expect(spent).toBeLessThanOrEqual(price * 0.01 * 1.001 + 0.01)
  expect((await balance('BTC')) - coins).toBeCloseTo(0.01, 4)

  const before = await balance('USDT')
  // A limit 20 % under the price finds no seller, so the order rests with status 0.
  const resting = await ask('/tx/spot/add', { ...limit, amount: '0.1', price: (price * 0.8).toFixed(2) })
  expect(resting.data.status).toBe(0)
  exchange.tell('spot-fill', { share: 0.25 })
  // A quarter of 0.1 is 0.025, bought at the order's own price. After the cancel only this cost
  // and the maker's fee of 0.08 % may be gone.
  const cost = new Big((price * 0.8).toFixed(2)).times('0.025')
  expect(await ask('/tx/spot/cancel', { orderId: String(resting.data.orderId) })).toMatchObject({ code: 0 })
  expect(await balance('USDT')).toBeCloseTo(before - cost.times('1.0008').toNumber(), 7)
  expect((await ask('/tx/spot/open-orders?pageNo=1&pageSize=50')).data).toEqual([])

  const tooMuch = await ask('/tx/spot/add', { ...limit, amount: '90', price: price.toFixed(2) })
  expect(tooMuch.message).toBe('Insufficient balance')
  // A sale with its stop above the price waits for a rise, so it is still open after the tick.
  const stop = { ...limit, direction: '1', type: '2', amount: '0.01', stopPrice: (price * 1.5).toFixed(2) }
  expect((await ask('/tx/spot/add', stop)).data.status).toBe(0)
  exchange.tick()
  expect((await ask('/tx/spot/open-orders?pageNo=1&pageSize=50')).data).toHaveLength(1)
})
