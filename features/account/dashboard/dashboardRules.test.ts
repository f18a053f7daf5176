/*
 * Pins down how the dashboard's readers treat the different forms in which the exchange writes the
 * same thing, and how today's result and the security steps come out of them. The functions are
 * pure, so plain objects are enough and no screen is opened.
 */
import { pnlText, readRecentEntry, readRecentOrder, readTodayPnl, securitySteps } from './dashboardRules'

// The flag may be 1 or true, and numbers may come as text. 12.345 is rounded to $12.35, a zero
// gets no sign, and a missing percentage leaves out the brackets.
test.each([
  [{ available: 1, pnlUsd: '-1234.5' }, '-$1,234.50'],
  [{ available: true, pnlUsd: 12.345, pnlPct: '0.514' }, '+$12.35 (+0.51%)'],
  [{ available: 1, pnlUsd: 0, pnlPct: 0 }, '$0.00 (0.00%)'],
  [{ available: 1, pnlUsd: -3, pnlPct: -0.5 }, '-$3.00 (-0.50%)'],
])("today's result %j reads %s", (answer, text) => {
  expect(pnlText(readTodayPnl(answer)!)).toBe(text)
})

test("a result that isn't there shows nothing", () => {
  expect([readTodayPnl({ available: false, pnlUsd: 5 }), readTodayPnl(null)]).toEqual([null, null])
})

test('orders are read in whichever way they are written', () => {
  const read = (row: object) => {
    const { symbol, isBuy, price, status } = readRecentOrder({ ...row })
    // Only the last part of the text key is compared: `common.orderExpired` becomes
    // `orderExpired`.
    return [symbol, isBuy, price, status.label.split('.').at(-1)]
  }
  expect(read({ symbol: 'BTC/USDT', direction: 'BUY', status: 'CANCELED', price: '5' })).toEqual([
    'BTC/USDT',
    true,
    5,
    'statusCancelled',
  ])
  // An empty symbol gives way to `coinSymbol`, and a price of 0 to the average fill price of 7.
  expect(
    read({ symbol: '', coinSymbol: 'ETH', direction: '0', status: 3, price: 0, avgFillPrice: '7' }),
  ).toEqual(['ETH', true, 7, 'orderExpired'])
  // Something was traded here, too, but a filled order hasn't ended early and so stays filled.
  expect(read({ direction: 1, status: '1', price: 0, avgFillPrice: '', tradedAmount: '2' })).toEqual([
    '--',
    false,
    0,
    'statusFilled',
  ])
  // Cancelled after 0.0058 had been traded, which makes it cancelled in part.
  expect(read({ direction: 0, status: 2, amount: 375, tradedAmount: '0.0058' }).at(-1)).toBe(
    'partialCancelled',
  )
  // Without a status an order counts as open, and without a symbol it reads `--`.
  expect(read({ direction: 'SELL' })).toEqual(['--', false, 0, 'statusOpen'])
})

// Type 0 stands for a market order in these rows. Only a purchase of that type looks at `amount2`;
// the limit order keeps its 2 although `amount2` is 7.
test.each([
  ['a market purchase is in coins', { direction: 0, type: 0, amount: 375, amount2: 0.0058 }, 0.0058],
  [
    'a market purchase without a number of coins is the money to spend',
    { direction: 0, type: 0, amount: 375, amount2: 0 },
    375,
  ],
  ['any other order is its `amount`', { direction: 'BUY', type: 'LIMIT', amount: '2', amount2: 7 }, 2],
])('the amount of %s', (_name, row, amount) => {
  expect(readRecentOrder(row).amount).toBe(amount)
})

test('movements are read with underscores in their field names, too', () => {
  expect(readRecentEntry({ id: 5, change_val: '-5', coin_name: 'usdt', business_type: 'PAY_SENT' })).toEqual({
    id: '5',
    kind: 'PAY_SENT',
    change: -5,
    coin: 'USDT',
    time: undefined,
  })
})

test('steps count as done only in the form in which the exchange says so', () => {
  const done = (user: object) => securitySteps({ ...user }).map((step) => step.done)
  expect(
    done({ email: 'a@b.c', achievedLevel: 2, googleState: 1, tradePassword: 'set', mobilePhone: '+1' }),
  ).toEqual(Array(5).fill(true))
  // Near misses: level 1 is too low, `'1'` is text where a number is needed, and `true` is not the
  // word `set`.
  expect(done({ email: '', achievedLevel: 1, googleState: '1', tradePassword: true })).toEqual(
    Array(5).fill(false),
  )
})
