/*
 * Checks the texts of open orders and the reading of past ones against rows with differing or
 * absent fields.
 */
import { normalizeEntrust } from '#/features/futures/rules/entrusts'
import { histPairLabel, readHistoryEntry } from './historyRules'
import { orderAmount, orderMargin, orderTitle } from './orderCardFigures'

// Volume and margin are the same for each row, so the differences come from the symbol and margin
// type alone. The last row names no settlement coin, so its margin ends without a unit and, thanks
// to trim, without a space.
test.each([
  [{ symbol: 'BTC' }, 'BTC/USDT', '7 BTC', '12.35 USDT'],
  [{ symbol: 'BTC', settleCoin: 'USDT' }, 'BTC/USDT', '7 BTC', '12.35 USDT'],
  [{ symbol: 'BTC', settleCoin: 'BTC' }, 'BTCUSD', '7 Cont', '12.34567 BTC'],
  [{ symbol: 'BTC', contractType: 1 }, 'BTCUSD', '7 Cont', '12.34567'],
])('an open order %o', (row, title, amount, margin) => {
  const order = normalizeEntrust({ ...row, volume: 7, principalAmount: '12.34567' })
  expect([orderTitle(order), orderAmount(order, 'Cont'), orderMargin(order)]).toEqual([title, amount, margin])
})

// With contractType present, type no longer decides: type 1 with contractType 0 is still BTCUSDT.
test.each([
  [{ symbol: 'BTC' }, 'BTCUSDT'],
  [{ symbol: 'BTC', type: 1 }, 'BTCUSD'],
  [{ symbol: 'BTC', type: 1, contractType: 0 }, 'BTCUSDT'],
  [{ symbol: 'btc', settleCoin: 'USDT' }, 'BTCUSDT'],
  [{ symbol: 'BTC/USDT' }, 'BTCUSDT'],
  [{ symbol: 'BTC', pair_symbol: 'ETH/USDT' }, 'ETHUSDT'],
  [{}, '--'],
])('a past order %o is of %s', (row, label) => expect(histPairLabel(row)).toBe(label))

// Here settleCoin alone makes the row coin-margined, and the absent leverage falls back to 1.
test('reads a past order in spite of its gaps', () => {
  const row = {
    symbol: 'btc/usdt',
    volume: 0,
    tradedVolume: '0.5',
    openPrice: '100',
    tradedPrice: '104',
    createDate: '2024-05-01T12:34:56Z',
    settleCoin: 'BTC',
    status: '4',
  }
  expect(readHistoryEntry(row, 3)).toMatchObject({
    id: 'at 3',
    coin: 'BTC',
    contractType: 1,
    amount: 0.5,
    closePrice: 104,
    leverage: 1,
    date: '2024-05-01 12:34',
    status: 'filled',
  })
})
