/*
 * Follows a draft from the choice of its pair to the fields that are sent, and pins which problem
 * the checks name first. The draft helper makes a form that is valid for SOL/USDT at a price of
 * 2.5, so that a row only has to state what differs. Many expected figures come from that price: a
 * band from 2.25 to 2.75, 80 SOL for 200 USDT and 20 SOL for 50 USDT.
 */
import type { BotType } from '#/features/bots/botRules'
import { checkDraft, checkLimit } from './checkRules'
import {
  choosePair,
  createFieldsOf,
  draftFrom,
  emptyDraft,
  seeded,
  textOf,
  withTexts,
  type BotDraft,
} from './draftRules'
import type { ParamName } from './fields'

/**
 * The texts are laid over the seeded ones, so an empty text really empties a field; given before
 * seeded, it would be filled again. The parts come last and can replace anything, even
 * acknowledged.
 */
const draft = (
  type: BotType,
  texts: Partial<Record<ParamName, string>> = {},
  parts: Partial<BotDraft> = {},
): BotDraft => ({
  ...withTexts(seeded(choosePair(emptyDraft, 'SOL/USDT'), 2.5), type, texts),
  type,
  acknowledged: true,
  ...parts,
})

// An empty text is left out for most types, but a futures grid still sends its empty upperPrice
// and drops only an empty leverage. '1,000' is sent without its comma.
test.each<[BotType, Partial<Record<ParamName, string>>, Partial<BotDraft>, object]>([
  [
    'SPOT_GRID',
    { perGridQuote: '1,000' },
    { spacing: 'GEOMETRIC' },
    {
      lowerPrice: '2.25',
      upperPrice: '2.75',
      gridCount: '20',
      perGridQuote: '1000',
      gridSpacingMode: 'GEOMETRIC',
    },
  ],
  ['RECURRING_BUY', {}, {}, { perBuyQuote: '20', intervalSeconds: '86400' }],
  [
    'DCA',
    { maxSafetyOrders: '' },
    {},
    { baseOrderQuote: '50', safetyOrderQuote: '50', priceDeviationPct: '2', takeProfitPct: '1.5' },
  ],
  [
    'FUTURES_GRID',
    { upperPrice: '', leverage: '' },
    {},
    { lowerPrice: '2.25', upperPrice: '', gridCount: '20', perGridQuote: '20' },
  ],
  ['TWAP', {}, {}, { side: 'BUY', sliceCount: '10', intervalSeconds: '300', totalQuote: '200' }],
  [
    'TWAP',
    {},
    { side: 'SELL' },
    { side: 'SELL', sliceCount: '10', intervalSeconds: '300', totalBaseQty: '80' },
  ],
  ['SIGNAL', { orderQuote: ' ' }, {}, { orderBaseQty: '20' }],
])('%s with %j and %j sends exactly its keys', (type, texts, parts, params) => {
  const fields = createFieldsOf(draft(type, texts, parts))
  // The params are compared as JSON text, so the order of the keys counts as well as their values.
  expect(fields).toEqual({
    type,
    symbol: 'SOL/USDT',
    baseCoin: 'SOL',
    quoteCoin: 'USDT',
    params: JSON.stringify(params),
  })
})

test('another pair fills the fields anew, and the limit is in its quote coin', () => {
  // Both grid types get the new band, 0.05 less and plus a tenth, although only the spot grid is
  // chosen.
  const cheap = seeded(choosePair(draft('SPOT_GRID'), 'DOGE/EUR'), 0.05)
  expect([textOf(cheap, 'lowerPrice'), textOf(cheap, 'upperPrice', 'FUTURES_GRID')]).toEqual([
    '0.045',
    '0.055',
  ])
  expect(cheap.limitCoin).toBe('EUR')

  // The price may come late: until then the old pair's band is gone, and what the user types meanwhile stays.
  const unpriced = choosePair(cheap, 'SOL/USDT')
  // The count doesn't depend on the price, so it survives the change of pair.
  expect([textOf(unpriced, 'lowerPrice'), textOf(unpriced, 'gridCount')]).toEqual(['', '20'])
  // Chosen again before that, the old pair gets its band anew.
  expect(choosePair(unpriced, 'DOGE/EUR').seededFor).not.toBe('DOGE/EUR')
  // Only empty fields are filled: the typed 1 stays, and the upper price becomes 2.5 times 1.1.
  const typed = seeded(withTexts(unpriced, 'SPOT_GRID', { lowerPrice: '1' }), 2.5)
  expect([textOf(typed, 'lowerPrice'), textOf(typed, 'upperPrice')]).toEqual(['1', '2.75'])
})

test('a copy of another bot takes what it can read', () => {
  const clone = JSON.stringify({
    intervalSeconds: 60,
    gridSpacingMode: 'GEOMETRIC',
    side: 'SELL',
    leverage: null,
  })
  const copy = draftFrom({ type: 'TWAP', symbol: 'BTC/FDUSD', clone })
  expect(copy).toMatchObject({ type: 'TWAP', base: 'BTC', quote: 'FDUSD', limitCoin: 'FDUSD' })
  // seededFor already names the pair although no price was given, which marks the copied band as
  // filled.
  expect(copy).toMatchObject({ spacing: 'GEOMETRIC', side: 'SELL', seededFor: 'BTC/FDUSD' })
  // A copied value goes to each type that has a field of that name, not only to the chosen one,
  // and the number 60 becomes a text.
  expect([textOf(copy, 'intervalSeconds'), textOf(copy, 'intervalSeconds', 'RECURRING_BUY')]).toEqual([
    '60',
    '60',
  ])
  // A null counts as absent, so the initial leverage stays.
  expect(textOf(copy, 'leverage', 'FUTURES_GRID')).toBe('3')
  // An unknown type falls back to the first of BOT_TYPES, and JSON that can't be parsed adds
  // nothing. A list of types, as below, is treated like no type at all.
  expect(draftFrom({ type: 'MARTIAN', clone: '{' }).type).toBe('RECURRING_BUY')
  expect(draftFrom({ type: ['DCA', 'TWAP'] })).toEqual(emptyDraft)
})

test.each<[string | undefined, BotType, Partial<Record<ParamName, string>>, Partial<BotDraft>]>([
  [undefined, 'SPOT_GRID', {}, {}],
  ['symbolRequired', 'SPOT_GRID', {}, { pair: ' ' }],
  ['bandRequired', 'SPOT_GRID', { lowerPrice: '3' }, {}],
  ['gridCountRequired', 'FUTURES_GRID', { gridCount: '1' }, {}],
  ['perGridRequired', 'FUTURES_GRID', { perGridQuote: 'x' }, {}],
  ['stepBelowFee', 'SPOT_GRID', { gridCount: '150' }, { spacing: 'GEOMETRIC' }],
  [undefined, 'FUTURES_GRID', { gridCount: '150' }, {}],
  ['belowMinimum', 'SPOT_GRID', { perGridQuote: '14.99' }, {}],
  ['perBuyRequired', 'RECURRING_BUY', { perBuyQuote: '0' }, {}],
  ['intervalRequired', 'RECURRING_BUY', { intervalSeconds: '0.5' }, {}],
  ['takeProfitRequired', 'DCA', { takeProfitPct: '' }, {}],
  [undefined, 'DCA', { safetyOrderQuote: '1' }, {}],
  ['sliceBelowMinimum', 'TWAP', { totalQuote: '149.99' }, {}],
  ['totalBaseRequired', 'TWAP', { totalBaseQty: '' }, { side: 'SELL' }],
  [undefined, 'TWAP', { totalBaseQty: '0.1', totalQuote: '1' }, { side: 'SELL' }],
  ['orderSizeRequired', 'SIGNAL', { orderQuote: ' ', orderBaseQty: '' }, {}],
  [undefined, 'SIGNAL', { orderQuote: '0' }, {}],
  ['risksRequired', 'DCA', {}, { acknowledged: false }],
])('the check of a draft says %s: %s with %j and %j', (text, type, texts, parts) => {
  // The smallest order is 15 in all rows, which is why 14.99 per grid fails. An accepted draft
  // gives undefined.
  expect(checkDraft(draft(type, texts, parts), 15)?.text).toBe(text)
})

/**
 * Replaces only what the checks read. The quote isn't a dollar coin, so sums keep up to 8 decimals
 * instead of 2.
 */
const onBitcoin = { pair: 'ETH/BTC', quote: 'BTC', limitCoin: 'BTC' }

// The total needed is ten slices of the smallest order: 10 times 25 is 250, and 10 times
// 0.00010001 is 0.0010001.
test.each([
  [{}, '200', 25, { min: '25', coin: 'USDT', slices: '10', need: '250.00' }],
  [onBitcoin, '0.001', 0.00010001, { min: '0.00010001', coin: 'BTC', slices: '10', need: '0.0010001' }],
])(
  'the warning about too small slices with %j names the total that they need',
  (parts, total, least, values) => {
    expect(checkDraft(draft('TWAP', { totalQuote: total }, parts), least)?.values).toEqual(values)
  },
)

// The drafts have 20 grids of 20, so they cost 400, and a limit of 400 is just enough. A limit of
// 100 leaves 5 for each grid, or 15 with the initial leverage of 3. 0.009999999 divided by 20 is
// cut after 8 decimals.
test.each<[string | undefined, BotType, Partial<BotDraft>]>([
  ['reserveRequired', 'DCA', {}],
  ['reserveRequired', 'DCA', { limit: '50', limitCoin: ' ' }],
  [undefined, 'DCA', { limit: '50' }],
  ['5.00', 'SPOT_GRID', { limit: '100' }],
  ['15.00', 'FUTURES_GRID', { limit: '100' }],
  // 6.67 would be refused again.
  ['6.66', 'SPOT_GRID', { limit: '133.333' }],
  ['0.00049999', 'SPOT_GRID', { ...onBitcoin, limit: '0.009999999' }],
  [undefined, 'SPOT_GRID', { limit: '400' }],
  [undefined, 'SPOT_GRID', { limit: '1', limitCoin: 'USDC' }],
  [undefined, 'SIGNAL', {}],
])('the check of a spending limit says %s: %s with %j', (answer, type, parts) => {
  const problem = checkLimit(draft(type, {}, parts))
  // One column serves for both kinds of answer: the highest amount per grid if the problem names
  // one, otherwise its text.
  expect(problem?.values?.max ?? problem?.text).toBe(answer)
})
