/*
 * Tests margin trading through its web routes, with direct looks at the margin state behind them.
 * Each test starts a new exchange, signs in as the demo person, places orders and moves a clock
 * that stands still in between. The three cases follow a loan from borrowing to repayment, a
 * forced sale after a price drop, and a stop-loss in an isolated account.
 */
import { startExchange } from '../../testing'

const HOUR = 3_600_000

async function begin() {
  const exchange = await startExchange()
  const { margin, demo } = exchange
  const token = String(exchange.tell('sign-in'))
  // Sends a POST when a form is given and a GET otherwise, and returns the parsed answer, so
  // refusals can be checked by their message.
  const ask = async (path: string, form?: Record<string, string>) => {
    const answer = await exchange.fetch(`https://exchange.test/uc/margin${path}`, {
      ...(form && { method: 'POST', body: new URLSearchParams(form).toString() }),
      headers: {
        'X-App-Key': 'key',
        'X-App-Version': '1',
        Authorization: token,
        ...(form && { 'Content-Type': 'application/x-www-form-urlencoded' }),
      },
    })
    return (await answer.json()) as { code: number; message: string; data: Record<string, unknown> }
  }
  // A cross market buy of 0.03 BTC with borrowing; changes come last and so override these
  // defaults.
  const order = (changes: Record<string, string> = {}) =>
    ask('/trade/order', {
      ...{ symbol: 'BTC/USDT', side: 'BUY', orderType: 'market', amount: '0.03', leverage: '3' },
      ...{ autoBorrow: 'true', autoRepay: 'false', walletType: 'cross' },
      ...changes,
    })
  let passed = 0
  const openedAt = Date.now()
  // From here on, time moves only through pass, which keeps interest and delays exact.
  exchange.now = () => openedAt + passed
  const pass = (time: number) => {
    passed += time
    exchange.tick()
  }
  const account = margin.accountOf(demo)
  return { exchange, margin, ask, order, pass, account }
}

test('what is missing is lent, costs interest by the hour, and is paid back by closing', async () => {
  const { exchange, margin, order, pass, account } = await begin()
  /** Free and frozen money that the log does not know of. */
  const unexplained = (coin: string) => {
    const { available, frozen } = exchange.demo.balances.margin.get(coin)!
    const logged = exchange.demo.ledger.filter((line) => line.wallet === 'margin' && line.coin === coin)
    return logged.reduce((rest, { change }) => rest.minus(change), available.plus(frozen)).toNumber()
  }
  // Starting money may be missing from the log, so the gap is compared with this first reading
  // rather than with 0.
  const before = [unexplained('USDT'), unexplained('BTC')]
  expect((await order({ autoBorrow: 'false' })).message).toContain('Insufficient USDT')
  expect(await order()).toMatchObject({ code: 0 })
  const [loan] = margin.owedBy(account)
  const first = loan!.interest.toNumber()
  expect(first).toBeGreaterThan(0)
  pass(2.5 * HOUR)
  // The first hour is charged at once and further ones as they begin: after 2.5 hours that is
  // three charges.
  expect(loan!.interest.toNumber()).toBeCloseTo(3 * first, 6)

  // The size is read from the account, so the sale closes the position completely.
  const size = margin.netOf(account, 'BTC').toFixed()
  await order({ side: 'SELL', amount: size, leverage: '1', autoBorrow: 'false', autoRepay: 'true' })
  expect(loan!.status).toBe('repaid')
  expect(margin.netOf(account, 'BTC').toNumber()).toBe(0)
  // A changed gap would mean that money moved without a line in the log. Close comparison allows
  // for rounding.
  expect([unexplained('USDT'), unexplained('BTC')]).toEqual([
    expect.closeTo(before[0]!, 6),
    expect.closeTo(before[1]!, 8),
  ])
})

test('an account that falls below the limit is sold a few seconds later', async () => {
  const { exchange, margin, order, pass, account } = await begin()
  await order({ amount: '0.06', leverage: '10' })
  // Gives the forced sale a waiting order to cancel, which the last check looks for.
  await order({ side: 'SELL', orderType: 'limit', amount: '0.001', price: '90000', autoBorrow: 'false' })
  exchange.tell('move-price', { coin: 'BTC', percent: -26 })
  // Runs the timed work with no time gone by: the loan is still there, so the sale does not happen
  // at once.
  pass(0)
  expect(margin.owedBy(account)).toHaveLength(1)
  pass(4000)
  expect(margin.owedBy(account)).toHaveLength(0)
  expect(margin.liquidations.at(-1)).toMatchObject({ partial: false, sold: { coin: 'BTC' } })
  expect(margin.held(account, 'USDT').free.gte(0)).toBe(true)
  expect(margin.orders.some(({ status }) => status === 'cancelled_liquidation')).toBe(true)
})

test('a stop-loss ends its position, an isolated one in its own account', async () => {
  const { exchange, margin, ask, order, pass } = await begin()
  const isolated = { symbol: 'ETH/USDT', walletType: 'isolated' }
  expect(await order({ ...isolated, amount: '0.1' })).toMatchObject({ code: 0 })
  // Found by its pair, which tells the isolated account from the cross one that begin returns.
  const account = margin.accounts.find(({ pair }) => pair)!
  await ask('/trade/sl-tp', { coin: 'ETH', walletType: 'isolated', pairSymbol: 'ETHUSDT', stopLoss: '3000' })
  // Just below the stop price of 3000, so the next pass has to trigger it.
  exchange.tell('move-price', { coin: 'ETH', price: 2990 })
  pass(500)
  expect(margin.netOf(account, 'ETH').toNumber()).toBe(0)
})
