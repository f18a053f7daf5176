/*
 * Checks how wallet answers become one dollar total, first through the hook against a simulated
 * exchange, then by calling the pure readers and sums with hand-written values. The long first
 * test is one story: each step starts from what the query cache kept of the step before, so its
 * steps can't be reordered. Hook, test and `moneyMoved` share the app's `queryClient`, which is
 * how a refetch started here reaches the rendered total.
 */
import { QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import Big from 'big.js'
import type { ReactNode } from 'react'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { forexBreakdown, sumHoldings, useTotalBalance, type Tickers } from './balances'
import { moneyMoved } from './moneyMoved'
import { availableOf, readBalance, spotBalancesQuery } from './wallets'

const Cache = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)
/**
 * NaN marks a price that is too old. A coin that isn't listed at all is another case: it makes the
 * sum approximate, not unknown.
 */
const prices: Tickers = new Map([
  ['ETH/USDT', { close: 3000 }],
  ['OLD/USDT', { close: Number.NaN }],
])
/**
 * These are the names in the paths, not the app's own: `fund`, `option` and `financial` show up in
 * the total as `funding`, `options` and `earn`.
 */
const wallets = ['spot', 'fund', 'futures', 'option', 'financial', 'margin']

afterEach(() => act(() => useSession.getState().expire()))

test('adds up all wallets, keeps the last good figures, and follows money that moves', async () => {
  const exchange = await startExchange()
  // A fault is used up by one read: nothing below clears one, yet the next `readAgain` succeeds.
  const fail = (...names: string[]) => {
    for (const name of names) exchange.tell('fault', { path: `/uc/asset/${name}-wallets`, code: 500 })
  }
  // The queries are enabled only for a signed-in user, so the session has to exist before the hook
  // renders.
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))

  // The very first answer fails altogether: unknown, not empty.
  fail(...wallets)
  exchange.tell('fault', { path: '/uc/forex/account', code: 500 })
  // The spot query is rendered beside the total so that the test can tell when the first wallet
  // has answered while another still hangs.
  const { result } = await renderHook(
    () => ({ total: useTotalBalance(prices), spot: useQuery(spotBalancesQuery).data }),
    { wrapper: Cache },
  )
  const shows = (total: object) => waitFor(() => expect(result.current.total).toMatchObject(total))
  const readAgain = () => act(() => queryClient.refetchQueries({ queryKey: ['wallets'] }))
  await shows({ isError: true, known: false, loading: false })
  // An answer that is no wallet counts as failed, too.
  for (const [at, name] of wallets.entries())
    exchange.tell('fault', {
      path: `/uc/asset/${name}-wallets`,
      code: 0,
      data: ['none', 'abc', {}, 5][at % 4],
    })
  // For forex, `null` is a good answer: there is no such account. `addUp` must not take it as
  // knowledge of the other wallets, or six failed reads would show as a balance of 0.
  exchange.tell('fault', { path: '/uc/forex/account', code: 0, data: null })
  await readAgain()
  await shows({ known: false, loading: false })

  // The first wallet that answers is not all that somebody has.
  exchange.tell('fault', { path: '/uc/asset/fund-wallets', held: true })
  fail('financial')
  // Not awaited here: the held `fund` answer keeps this promise open until `let-go`.
  const read = queryClient.refetchQueries({ queryKey: ['wallets'] })
  await waitFor(() => expect(result.current.spot).toBeDefined())
  // A plain `expect`, because this must hold at the very moment spot is there. `fund` has no data
  // yet, so `sumHoldings` still gets undefined and gives 0 with `known: false`.
  expect(result.current.total).toMatchObject({ known: false, totalUsd: 0 })
  exchange.tell('let-go')
  await act(() => read)
  // `earn` has never answered, so it is listed as unread and the sum is approximate. The sum still
  // counts as known, since each coin that was read could be valued.
  await shows({ known: true, approx: true, unread: ['earn'] })

  await readAgain()
  await shows({ isError: false, known: true, funded: true, unread: [] })
  // The complete reading that the later steps compare with.
  const { total } = result.current
  // The margin that positions lock counts, too.
  const usdt = exchange.demo.balances.futures.get('USDT')!
  // 0.05 * 64250 adds 3212.5 to the demo's available and frozen USDT. `closeTo` allows for the
  // rounding of floating-point sums.
  const futures = expect.closeTo(usdt.available.plus(usdt.frozen).toNumber() + 0.05 * 64250)
  expect(total.byAccount).toMatchObject({ futures, options: 120, forex: 1500 })
  expect(total.totalUsd).toBeCloseTo(Object.values(total.byAccount).reduce((sum, part) => sum + part))

  // A failed refetch leaves the query's last data in place, so the total stays the same although
  // all seven requests fail.
  fail(...wallets)
  exchange.tell('fault', { path: '/uc/forex/account', code: 500 })
  await readAgain()
  await shows({ isError: true, known: true, totalUsd: total.totalUsd })

  // `isError` needs every wallet to fail; a single one only makes the sum approximate.
  fail('spot')
  await readAgain()
  await shows({ isError: false, approx: true, totalUsd: total.totalUsd })

  // The credit changes the exchange alone. `moneyMoved` is what makes the app read again, and USDT
  // counts as 1 dollar, so the total grows by 100.
  exchange.tell('credit', { coin: 'USDT', amount: 100 })
  moneyMoved(queryClient)
  await waitFor(() => expect(result.current.total.totalUsd).toBeCloseTo(total.totalUsd + 100))
  await waitFor(() => expect(availableOf(result.current.spot!, 'USDT')).toEqual(new Big('12330.55')))
})

// A null field is passed over for the next name, but an empty string counts as present: ETH reads
// 0 although `coinBalance` says 5. A debt, a number too large to take and a coin without a row all
// give 0 as well.
test('forms get every digit, whatever a wallet calls its fields', () => {
  const rows = [
    { coin_name: 'btc', balance: null, coinBalance: '1234567.123456789012', frozen_balance: '0.1' },
    { coinName: 'ETH', balance: '', coinBalance: 5 },
    { symbol: 'DEBT', usdtBalance: '-3' },
    { coin: 'MAD', balance: '1e999', frozenBalance: '1e-999999999' },
  ].map(readBalance)
  const free = ['BTC', 'eth', 'DEBT', 'MAD', 'NONE'].map((coin) => availableOf(rows, coin).toFixed())
  expect(free).toEqual(['1234567.123456789012', '0', '0', '0', '0'])
  // Left as it came, this number would be written out with almost a billion zeros.
  expect(rows[3]!.frozen.toFixed()).toBe('0')
})

test('values a coin by its live price, then by the server, then not at all', () => {
  const hold = (coin: string, total: number, usdValue = 0) => ({
    wallet: 'spot' as const,
    coin,
    total,
    usdValue,
  })
  // Columns: holding, dollars, approximate, funded. ETH gives 2 * 3000 = 6000 and ignores the
  // server's 5000; OLD has a NaN price and falls back to the server's 7; NEW has neither, so it
  // adds 0. USDT is 1 whatever the server says, and a negative holding is left out.
  const cases = [
    [hold('ETH', 2, 5000), 6000, false, true],
    [hold('OLD', 2, 7), 7, false, true],
    [hold('NEW', 2), 0, true, true],
    [hold('USDT', 3, 99), 3, false, true],
    [hold('ETH', -1), 0, false, false],
  ] as const
  for (const [coin, totalUsd, approx, funded] of cases)
    expect(
      sumHoldings({ coins: [coin], forexEquity: 0, incomplete: false, unread: [] }, prices),
    ).toMatchObject({
      totalUsd,
      approx,
      funded,
    })
  const partly = { coins: [hold('USDT', 3)], forexEquity: 0, incomplete: true, unread: [] }
  expect(sumHoldings(partly, prices)).toMatchObject({ totalUsd: 3, approx: true, known: true })
  // While its price is too old, or none has come, a coin is worth something, but nobody knows how much.
  const old = { ...partly, coins: [hold('OLD', 2)] }
  // An empty price list means that prices haven't come, so it gives NaN for OLD just like the
  // outdated entry does.
  for (const tickers of [prices, new Map()])
    expect(sumHoldings(old, tickers)).toMatchObject({ known: false, unread: ['spot'] })
})

test('reads the forex account in its three forms', () => {
  // Unless all three new figures can be read, `frozen` and `total` are withheld, even a readable
  // total of 12.
  const none = { frozen: undefined, total: undefined }
  // One new field name is enough to choose the new form, even when its value is null. The old form
  // needs a readable `freeMargin` or `balance`; otherwise there is no breakdown.
  const cases = [
    [
      { availableBalance: '10', frozenBalance: 2, totalBalance: '12.0' },
      { state: 'ok', available: 10, frozen: 2, total: 12 },
    ],
    [
      { availableBalance: 10, frozenBalance: '', totalBalance: 12 },
      { state: 'unread', available: 10, ...none },
    ],
    [
      { totalBalance: null, freeMargin: 3 },
      { state: 'unread', available: undefined, ...none },
    ],
    [
      { freeMargin: '3.5', equity: 250 },
      { state: 'legacy', available: 3.5, ...none },
    ],
    [{ balance: 1 }, { state: 'legacy', available: undefined, ...none }],
    [{ freeMargin: '3 USD', balance: true }, undefined],
    ['10', undefined],
    [null, undefined],
  ]
  for (const [answer, read] of cases) expect(forexBreakdown(answer)).toEqual(read)
})
