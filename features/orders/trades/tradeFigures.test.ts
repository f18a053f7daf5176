/*
 * Fixes the exact texts for profits, coin quantities and spot fees, edge cases included. The fee
 * cases run the resolver and the formatter one after the other, so a row fails if either the coin
 * or the figure goes wrong.
 */
import {
  coinMCoinQty,
  formatCoinQty,
  formatMobileSpotFee,
  formatPnl,
  futuresPnlDp,
  resolveMobileSpotFeeShown,
} from './tradeFigures'

test.each([
  [0.12345, 4, '+0.1235', 1],
  ['-12.5', 2, '-12.50', -1],
  [0.00001, 4, '+0.00001000', 1],
  [-1e-12, 8, '-<0.00000001', -1],
  [0, 4, '0', 0],
  ['soon', 4, '--', 0],
  [null, 4, '--', 0],
])('a profit of %s with %s decimals reads %s', (value, decimals, text, sign) =>
  expect(formatPnl(value, decimals)).toEqual({ text, sign }),
)

test('contracts as coins', () => {
  // Ten contracts with a face value of 10 at a price of 250 make 10 * 10 / 250 = 0.4 coins.
  expect(formatCoinQty(coinMCoinQty('10', 10, 250)!)).toBe('0.4')
  expect(formatCoinQty(5)).toBe('5')
  expect([coinMCoinQty(0, 10, 250), coinMCoinQty('10x', 10, 250), coinMCoinQty(10, '', 250)]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
  expect([futuresPnlDp(true, 2), futuresPnlDp(false), futuresPnlDp(false, 2)]).toEqual([8, 4, 2])
})

// No fee field and an unknown fee differ: the first row reads 0, while in the second `feeShown:
// null` takes precedence over `fee: 1` and gives dashes.
test.each([
  [{ symbol: 'BTC/USDT', direction: 0 }, '0 USDT'],
  [{ symbol: 'BTC/USDT', feeShown: null, fee: 1 }, '--'],
  [{ pair: 'btc/usdt', side: 'sell', fee: '0.0012' }, '0.001200 BTC'],
  [{ coinSymbol: 'BTC/USDT', direction: 1, fee: 0.5 }, '0.500000 BTC'],
  [{ coin_symbol: 'eth', direction: '1', tradeFee: 0.012 }, '0.012000 ETH'],
  [{ symbol: 'ETH/USDC', direction: 'BUY', fee_shown: '1234.56789012' }, '1,234.56789012 USDC'],
  [{ fee_shown: 0.000000001234, feeCoin: ' nrv ' }, '0.000000001234 NRV'],
  [{ fee: 'none' }, '0 USDT'],
])('the fee of %j reads %s', (row, text) => {
  const { feeShown, feeCoin } = resolveMobileSpotFeeShown(row)
  expect(formatMobileSpotFee(feeShown, feeCoin)).toBe(text)
})
