/*
 * Checks the stock rules on plain values, without network or screen. Raw rows pass through the
 * same readers as server answers, and the readers' results are then fed to the rules that merge,
 * search and order. The futures cases spread a few shared drafts and change only the field in
 * question.
 */
import Big from 'big.js'
import { checkFutures, futuresFields, notionalFor, untouched, usual } from './futures/futuresRules'
import { mapStockOrder, readQuote, readStock } from './stockRecords'
import { marketOf, matchingStocks, stockChartSymbol } from './stockRules'

test('the change since the opening; none while either price is missing', () => {
  // 1.5 on 180 is 0.8333 percent, rounded to 0.83. The close arrives as text and the id is absent,
  // which reads as 0.
  const risen = readStock({ currencyName: 'AAPL', close: '181.5', open: 180 })
  expect(risen).toMatchObject({ id: 0, code: 'AAPL', close: 181.5, chg: 0.83 })
  // Without the guard a close of 0 would read as a fall of 100 percent.
  expect(readQuote({ close: 0, open: 180 }).change).toBe(0)
  for (const open of [0, undefined, null, 'x', -1]) {
    expect(readStock({ close: 181.5, open }).chg).toBe(0)
    expect(readQuote({ close: 181.5, open }).change).toBe(0)
  }
})

test('a stock’s own quote counts, also without a price', () => {
  const stock = readStock({ code: 'AAPL', close: 181.5, open: 180, high: 182, volume: 5 })
  expect(marketOf(stock, null)).toEqual({ price: 181.5, change: 0.83, high: 182, low: 0, volume: 5 })
  // The quote's 0 wins over the list's 181.5, since `??` passes over only null and undefined. With
  // `||` the list's price would come back.
  expect(marketOf(stock, readQuote({ close: 0, open: 180 })).price).toBe(0)
  expect(marketOf(undefined, undefined).price).toBe(0)
})

test('stocks are found by any part of their code, and charted as "NYSE:ORCL"', () => {
  const stocks = ['AAPL', 'TSLA'].map((code) => readStock({ code }))
  expect(matchingStocks(stocks, ' aa ').map(({ code }) => code)).toEqual(['AAPL'])
  // A blank search is trimmed to nothing, and every code contains that.
  expect(matchingStocks(stocks, '  ')).toHaveLength(2)
  expect([undefined, 'orcl', 'SHOP'].map(stockChartSymbol)).toEqual([
    'NASDAQ:AAPL',
    'NYSE:ORCL',
    'NASDAQ:SHOP',
  ])
})

test('an order without a direction counts as up', () => {
  expect(mapStockOrder({ type: 0 }, 'AAPL', false)).toMatchObject({ type: 0, code: 'AAPL', completed: false })
  // No `type` here, so it becomes 1, while the explicit 0 above is kept. The profit stays positive
  // although the order is lost.
  const settled = { orderId: 3, closePrice: 5, factProfits: '32', profitResult: '-1' }
  const lost = { id: '3', type: 1, endPrice: 5, factProfits: 32, profitResult: -1 }
  expect(mapStockOrder(settled, 'V', true)).toMatchObject(lost)
})

test('a settled order that lacks its result is won or lost by its status', () => {
  // The last row has both, and its own result of 11 outweighs the status.
  const rows = [{ status: 1 }, { status: 2 }, { status: 2, profitResult: '11' }]
  expect(rows.map((row) => mapStockOrder(row, 'V', true).profitResult)).toEqual([1, -1, 11])
})

// The balance covers margin and fee: 100 × 10 / (1 + 0.0005 × 10) is 995.0248, cut to 995.02. A
// quarter of it is 248.756, which must be cut to 248.75, as rounding up could exceed the share
// asked for.
test.each([
  [100, '100', 10, '995.02'],
  [25, '100', 10, '248.75'],
  [100, '100', 1, '99.95'],
  [50, '0', 10, '0.00'],
])('%d%% of what %s USDT can open at %dx is %s', (share, balance, leverage, notional) => {
  expect(notionalFor(share, new Big(balance), leverage, 0.0005)).toBe(notional)
})

const draft = { ...untouched, ...usual, notional: '1000' }
const limit = { ...draft, orderType: 'limit' as const }
const apple = { id: 501, code: 'AAPL' }

// 0.0000001 USDT is a positive amount but buys less than the eighth decimal of a share, so it
// counts as a wrong amount. The limit order at 150 is held back too while the stock has no price.
test.each([
  [{ ...draft, notional: '' }, 181.5, 'notional'],
  [{ ...draft, notional: '0.0000001' }, 181.5, 'notional'],
  [limit, 181.5, 'limitPrice'],
  [{ ...limit, limitPrice: '0' }, 181.5, 'limitPrice'],
  [{ ...limit, limitPrice: '150' }, 0, 'noPrice'],
  [{ ...draft, stopLoss: '1,5' }, 181.5, 'stopLoss'],
  [draft, 0, 'noPrice'],
  [draft, 181.5, undefined],
])('what keeps an order back (%#)', (wish, price, problem) => {
  expect(checkFutures(wish, price)).toBe(problem)
})

test('an order is sent in shares, at the price of the moment or its own, and never without one', () => {
  const stock = { contractCoinId: '501', currencyName: 'AAPL', category: '1' }
  const order = { direction: '0', type: '0', entrustPrice: '181.5', leverage: '10', volume: '5.50964187' }
  expect(futuresFields(draft, apple, 181.5)).toEqual({ ...stock, ...order })
  // 300 USDT at the order's own 150 makes 2 shares; the stock's 181.5 plays no part. Typed zeros
  // at the end are dropped from both prices.
  const wish = {
    ...limit,
    notional: '300',
    limitPrice: '150.0',
    side: 'short' as const,
    takeProfit: '140.50',
  }
  const wished = { direction: '1', type: '1', entrustPrice: '150', volume: '2.00000000' }
  expect(futuresFields(wish, apple, 181.5)).toMatchObject({ ...wished, targetProfitPrice: '140.5' })
  expect(futuresFields(draft, apple, 0)).toBeUndefined()
  // A limit order without its price must not fall back on the stock's.
  expect(futuresFields(limit, apple, 181.5)).toBeUndefined()
})
