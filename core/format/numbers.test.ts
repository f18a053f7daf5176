/*
 * Checks the number formatters by a table: a row holds a name, the texts or figures that the
 * functions gave, and the ones expected of them. The functions run while the table is being built,
 * before the first test starts, so one that throws takes down the whole file and not just its row.
 * The single test body below then only compares the two lists. The rows dwell on the edges:
 * halves, zeros that keep or lose their sign, missing figures, and sizes at which the number of
 * decimals changes.
 */
import {
  fmtAmount,
  fmtCompact,
  fmtExactPrice,
  fmtLev,
  fmtPct,
  fmtPrice,
  fmtPriceCompact,
  fmtSignedPnl,
  fmtUsd,
  marketPriceDp,
  percentOfWhole,
  plusIfPositive,
  pnlTone,
  priceDp,
} from './numbers'

/**
 * Puts text and sign into one string, such as "-$3.46 -1", so that a row can list both at once.
 * The order comes from the object that `fmtSignedPnl` returns: `text` first, then `sign`.
 */
const signed = (...args: Parameters<typeof fmtSignedPnl>) => Object.values(fmtSignedPnl(...args)).join(' ')

// Functions with a second parameter are wrapped as `(v) => fmtPrice(v)`, because `map` also passes
// the index: bare, 0.5234 at index 0 would be written with no decimals, as "1". `as never` gets
// texts past the types, to show that profit and leverage don't parse them. "1000.0K" for 999999 is
// expected: the unit is chosen before rounding.
test.each<[string, unknown[], unknown[]]>([
  [
    'price',
    [0.5234, 0.004321, -1234.5678, 1e21, 999999.995, '12.5 USDT', '1,234'].map((v) => fmtPrice(v)),
    ['0.5234', '0.004321', '-1,234.57', '1,000,000,000,000,000,000,000.00', '1,000,000.00', '12.50', '1.00'],
  ],
  [
    'price without a number',
    [fmtPrice(null), fmtPrice(''), fmtPrice('BTC'), fmtPrice(NaN), fmtPrice(Infinity)],
    ['--', '--', '--', '--', '--'],
  ],
  [
    'price with decimals',
    [
      fmtPrice(0.00001234, 9),
      fmtPrice(1234.5678, 0),
      fmtPrice(0.5, 0),
      fmtPrice(-0.004, 2),
      fmtPrice(1e-7, 8),
    ],
    ['0.000012340', '1,235', '1', '0.00', '0.00000010'],
  ],
  [
    'halves as a person reads them',
    [fmtPrice(1.005), fmtPrice(8.345), fmtPrice(-2.675), fmtPrice(0.1 + 0.2, 4), fmtPrice(9.995)],
    ['1.01', '8.35', '-2.68', '0.3000', '10.00'],
  ],
  [
    'price that money depends on',
    [1, '1.00400000', 0.916, 2.1235, 0.02154, 83.45678912, 61_240.5512, 0, undefined].map(fmtExactPrice),
    ['1.00', '1.004', '0.9160', '2.1235', '0.02154', '83.4568', '61,240.55', '--', '--'],
  ],
  [
    'decimals of a market',
    [
      marketPriceDp(2.12, [2.1235, 2.13]),
      marketPriceDp(0.0098, Array(300).fill(1.7412)),
      marketPriceDp(0, []),
    ],
    [4, 6, 2],
  ],
  [
    'decimals by size',
    [0, -0.05, NaN, 1, 0.01, 0.0001, 0.00001, 0.000001, 0.0000001, 1e-12].map(priceDp),
    [2, 4, 2, 2, 4, 6, 9, 10, 11, 12],
  ],
  [
    'tiny price',
    [0.00001234, 0.0000056789, -0.00001234, 0.000001, 1.5e-11, 0.00012, 0.0000999, 4e-13, 0, null].map(
      fmtPriceCompact,
    ),
    ['0.0₄1234', '0.0₅5678', '-0.0₄1234', '0.0₅1', '0.0₁₀15', '0.000120', '0.0₄999', '0.0₁₂0', '0.00', '--'],
  ],
  [
    'amount',
    [1234.5678, 0.123456789, 5, 100, '0.10', -1e-9, undefined].map((v) => fmtAmount(v)),
    ['1,234.5678', '0.12345679', '5', '100', '0.1', '0', '--'],
  ],
  [
    'dollars',
    [1234.567, -1234.5, -0.004, 1000000, Infinity].map((v) => fmtUsd(v)),
    ['$1,234.57', '-$1,234.50', '$0.00', '$1,000,000.00', '--'],
  ],
  [
    'percent',
    [1.234, 0, -0.001, 12345.678, null].map((v) => fmtPct(v)),
    ['+1.23%', '+0.00%', '-0.00%', '+12345.68%', '--'],
  ],
  [
    'share of a whole',
    [percentOfWhole(3, 12), percentOfWhole(12, 10), percentOfWhole(-1, 10), percentOfWhole(5, 0)],
    [25, 100, 0, 0],
  ],
  [
    'compact',
    [1.5e9, 2.5e6, 15300, -45000, 999.5, 999999, 999.999].map(fmtCompact),
    ['1.50B', '2.50M', '15.3K', '-45.0K', '999.50', '1000.0K', '1000.00'],
  ],
  [
    'profit',
    [
      signed(12.5),
      signed(-3.456, 2, { prefix: '$' }),
      signed(-0.004),
      signed('7' as never),
      signed(1, 0, { suffix: ' USDT' }),
    ],
    ['+12.50 1', '-$3.46 -1', '0.00 0', '0.00 0', '+1 USDT 1'],
  ],
  [
    'sign and tone',
    [
      plusIfPositive(0.004),
      plusIfPositive(0.006),
      plusIfPositive(NaN),
      pnlTone(0.001),
      pnlTone(-1),
      pnlTone(0),
    ],
    ['', '+', '', 'up', 'down', undefined],
  ],
  [
    'leverage',
    [20, 12.5, 2.999, 10.001, 100, '20' as never].map((v) => fmtLev(v)),
    ['20', '12.5', '3', '10', '100', '--'],
  ],
])('%s', (_, shown, expected) => {
  // Order and length count too, so a value added to one list needs its partner at the same place
  // in the other.
  expect(shown).toEqual(expected)
})
