/*
 * Checks which price a past order shows and which status its row stands for.
 */
import { futuresClosePrice, futuresHistoryStatusKey, plausibleTradedPrice } from './orderHistory'

// Both bounds count as plausible: with an open price of 100, exactly 20 and exactly 500 are kept.
test.each([
  ['a price', { tradedPrice: '101', openPrice: 100, openFee: 0.05 }, 101],
  ['the opening fee in the wrong field', { traded_price: 3.21, open_fee: '3.21' }, 0],
  ['five times the open price', { tradedPrice: 500, openPrice: 100 }, 500],
  ['more than that', { tradedPrice: 500.01, openPrice: 100 }, 0],
  ['a fifth of it', { tradedPrice: 20, openPrice: 100 }, 20],
  ['less than that', { tradedPrice: 19.99, openPrice: 100 }, 0],
  ['no row', undefined, 0],
])('traded price: %s', (_name, row, price) => expect(plausibleTradedPrice(row)).toBe(price))

test('the closing price wins over the traded one', () => {
  expect(futuresClosePrice({ closePrice: '100', tradedPrice: 90 })).toBe(100)
  expect(futuresClosePrice({ close_price: 0, tradedPrice: 90 })).toBe(90)
})

// The liquidation flag beats status 3, which alone would mean filled. An empty status is unknown,
// not open like 0.
test.each([
  [{ isLiquidated: '1', status: 3 }, 'liquidated'],
  [{ status: '3' }, 'filled'],
  [{ status: 4 }, 'filled'],
  [{ status: 1 }, 'cancelled'],
  [{ status: 2 }, 'failed'],
  [{ status: 0 }, 'open'],
  [{ status: '' }, 'unknown'],
  [{ status: 5 }, 'unknown'],
])('%j is %s', (row, key) => expect(futuresHistoryStatusKey(row)).toBe(key))
