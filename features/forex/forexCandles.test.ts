/*
 * Pins down how raw candle rows are cleaned and how instrument names are turned into the outside
 * chart's symbols.
 */
import { readForexCandles, toForexTVSymbol } from './forexCandles'

test('candles are sorted, one for each time, from rows in seconds or milliseconds', () => {
  const row = (time: unknown, close: unknown = 2) => ({ time, open: '1', high: 3, low: 1, close })
  const read = (...rows: unknown[]) => readForexCandles(rows).map(({ time, close }) => [time, close])
  // 1_700_000_060_999 is in milliseconds and is floored to 1_700_000_060. The last two rows share
  // a time, so the later one's 2.5 wins.
  expect(read(row(1_700_000_060_999), row(1_700_000_000), row('1700000000', '2.5'))).toEqual([
    [1_700_000_000, 2.5],
    [1_700_000_060, 2],
  ])
  expect(read(row(0), row(-5), row(null), row(1_700_000_000, ''), row(1_700_000_000, '2x'), null)).toEqual([])
  expect(readForexCandles({ data: [row(1_700_000_000)] })).toEqual([])
})

// "constructor" is a name that every plain object inherits: the lookup must not take it for an
// entry of the table.
test.each([
  ['EUR/USD', 'FX:EURUSD'],
  ['usdjpy', 'FX:USDJPY'],
  ['GOLD', 'TVC:GOLD'],
  ['GER40', 'TVC:DEU40'],
  ['BTCUSD', 'BINANCE:BTCUSDT'],
  ['ETHUSDT', 'BINANCE:ETHUSDT'],
  ['constructor', 'FX:CONSTRUCTOR'],
  ['', 'FX:'],
])('the outside chart knows %s as %s', (code, symbol) => expect(toForexTVSymbol(code)).toBe(symbol))
