/*
 * Checks the rules behind a position card and its sheets: the figures shown, the size and request
 * of a close, and the margin after a change. Rows go through `normalizePosition` first, as an
 * answer of the exchange would, so the tests also cover how numbers sent as text are read. Two
 * builders give the rows: `position` for one settled in USDT, `inverse` for a coin-margined one.
 * Each test overrides just the fields that matter to it.
 */
import Big from 'big.js'
import { mapContractSpec } from '#/features/futures/rules/contracts'
import { latestOf, normalizePosition, type FuturesPosition } from '#/features/futures/rules/positions'
import { closeRequest, readCloseSize, shareOf } from './closeRules'
import { marginAfter, type MarginChange } from './marginRules'
import {
  liquidationCell,
  marginRatioText,
  markSymbolOf,
  profitText,
  realizedOf,
  sizeText,
} from './positionFigures'

/**
 * The base is a long of 2 opened at 100, so it is worth 200 on a margin of 20. The expected
 * figures below follow from these numbers unless a row replaces them.
 */
const position = (row: object = {}): FuturesPosition =>
  normalizePosition({
    id: 7001,
    symbol: 'BTC',
    pairSymbol: 'BTC/USDT',
    direction: 0,
    volume: 2,
    openPrice: 100,
    principalAmount: 20,
    ...row,
  })
/**
 * `type: 1` makes the position coin-margined, so its volume of 7 counts contracts, not coins.
 */
const inverse = (row: object = {}) =>
  position({ symbol: 'BTC', pairSymbol: 'BTCUSD', type: 1, settleCoin: 'BTC', volume: 7, ...row })
const btcusd = mapContractSpec({ id: 901, type: 1, contractFace: 100, coinSymbol: 'BTC', settleCoin: 'BTC' })

test('profit and size follow the mark price; without one, only what the exchange says is shown', () => {
  // The added 5 raises the margin to 25, and a profit of (110 - 100) * 2 = 20 is 80% of that. The
  // short below has only its 20, so the same move costs it 100%.
  const long = position({ addedMargin: 5 })
  expect(profitText(long, 'USDT', 110)).toBe('+20.00 (+80.00%)')
  expect(profitText(position({ direction: 1 }), 'USDT', 110)).toBe('-20.00 (-100.00%)')
  expect(sizeText(long, 110)).toBe('220')
  // A mark of 0 means that the price is unknown. It must not be taken for a price, or the long
  // would seem to have lost everything.
  expect([profitText(long, 'USDT', 0), sizeText(long, 0), marginRatioText(long, undefined, 0)]).toEqual(
    Array(3).fill('--'),
  )
  // Without a mark the profit sent by the exchange is used: -3 on a margin of 20 is -15%.
  expect(profitText(position({ unrealizedPnl: '-3' }), 'USDT', 0)).toBe('-3.00 (-15.00%)')
})

test('a coin-margined position counts in contracts, and in its coin', () => {
  // The profit of a coin-margined position is taken as sent, so a mark of 0 does no harm: 0.00012
  // on 0.001 is 12%.
  const held = inverse({ unrealizedPnl: '0.00012', principalAmount: '0.001' })
  expect(profitText(held, 'BTC', 0)).toBe('+0.000120 BTC (+12.00%)')
  expect(sizeText(held, 64_000)).toBe('7')
  expect(markSymbolOf(inverse({ symbol: 'BTCUSD' }), btcusd)).toBe('BTC/USDT')
  // 700 dollars need a margin of 3.50; 0.00112 BTC are worth 71.68.
  expect(marginRatioText(held, btcusd, 64_000)).toBe('4.88%')
})

test('the exchange has the first word on margin ratio and booked profit', () => {
  expect(marginRatioText(position({ marginRatio: '0.0123' }), undefined, 0)).toBe('1.23%')
  // A ratio of 0 counts as not sent, so it is worked out: 200 * 0.005 = 1 against an equity of 20.
  expect(marginRatioText(position({ marginRatio: 0 }), undefined, 100)).toBe('5.00%')
  // Lost more than the margin: the ratio cannot be worse than 100 %.
  expect(marginRatioText(position(), undefined, 50)).toBe('100.00%')
  // A booked profit of 0 is an answer and wins over the fee, so it must be told apart from a
  // missing one.
  expect(realizedOf(position({ realizedPnl: 0, openFee: 3 }))).toBe(0)
  expect(realizedOf(position({ openFee: 3 }))).toBe(-3)
  // With neither profit nor fee, the fee is estimated from the 200 opened. A coin-margined
  // position gets no such estimate.
  expect(realizedOf(position())).toBeCloseTo(-0.1)
  expect(realizedOf(inverse())).toBeUndefined()
})

test.each([
  ['STORED', '90', 'liq_price', '90.00'],
  ['STORED', '0', 'liq_price', '--'],
  ['CROSS_ESTIMATE', null, 'liq_price_cross', '—'],
  ['UNAVAILABLE', '90', 'liq_price_unavailable', '—'],
])('a liquidation price of kind %s and value %s', (liquidationPriceKind, liquidationPrice, topic, text) => {
  // A price of 90 is not shown when the kind says that there is none.
  expect(liquidationCell(position({ liquidationPriceKind, liquidationPrice }))).toMatchObject({ topic, text })
})

test('closes no more than there is, and whole contracts only', () => {
  const size = (typed: string, of: FuturesPosition) => readCloseSize(typed, of)?.toFixed()
  const third = position({ volume: '0.3' })
  // Coins can be split, so a quarter of 0.3 stays 0.075. Typing 5 below is cut to the 0.3 held,
  // and a comma is refused, not guessed at.
  expect([25, 100].map((percent) => shareOf(third, percent))).toEqual(['0.075', '0.3'])
  expect(['0.1', '5', '0', '', '0,1', 'all'].map((typed) => size(typed, third))).toEqual([
    '0.1',
    '0.3',
    undefined,
    undefined,
    undefined,
    undefined,
  ])
  // Contracts are rounded down: a quarter of 7 is 1.75 and gives 1, half is 3.5 and gives 3. A
  // typed 0.9 leaves no whole contract and so no size.
  expect([25, 50].map((percent) => shareOf(inverse(), percent))).toEqual(['1', '3'])
  expect(['2.9', '0.9', '8'].map((typed) => size(typed, inverse()))).toEqual(['2', undefined, '7'])
})

test('a netted position stays the same while its tickets come and go', () => {
  // No id here: a netted position has to be found again by its contract and side, since its id can
  // change between two reads.
  const netted = position({ netted: true, contractId: 101, direction: 0, id: undefined })
  const other = position({ netted: true, contractId: 102, direction: 0, id: undefined })
  const now = { ...netted, id: '7002', volume: 1 }
  expect(latestOf(netted, [other, position(), now])).toBe(now)
  // A list without the position means that it is gone; no list at all means that nothing is known
  // yet, and the position is kept.
  expect(latestOf(netted, [other])).toBeUndefined()
  expect(latestOf(netted, undefined)).toBe(netted)
})

test('netted positions are named by contract and side, tickets by their number', () => {
  const netted = position({ netted: true, contractId: 101, direction: 1 })
  const named = { contractId: '101', direction: '1' }
  expect(closeRequest(netted, 'all')).toEqual({ path: '/tx/futures-close/close-position', fields: named })
  expect(closeRequest(netted, new Big(0.5))).toEqual({
    path: '/tx/futures-close/partial-position',
    fields: { ...named, volume: '0.5' },
  })
  // The size equals the whole volume of 2, so this becomes a full close, which sends no volume.
  expect(closeRequest(position(), new Big(2))).toEqual({
    path: '/tx/futures-close/close',
    fields: { orderId: '7001' },
  })
  // Without a contract id even a netted position is closed by its ticket. The size also has to
  // avoid the exponent form: Big would print this one as 1e-7.
  expect(closeRequest(position({ netted: true }), new Big('0.0000001'))).toEqual({
    path: '/tx/futures-close/partial',
    fields: { orderId: '7001', volume: '0.0000001' },
  })
})

test('until the list is read again, the margin is counted exactly and never below nothing', () => {
  const add = (amount: number): MarginChange => ({ position: '9', mode: 'add', amount: new Big(amount) })
  // 3 - 5 would be -2, which is held at 0. The next line would give 0.30000000000000004 if it were
  // added in floats.
  expect(marginAfter(3, { ...add(5), mode: 'reduce' })).toBe(0)
  expect(marginAfter(0.1, add(0.2))).toBe(0.3)
})
