/*
 * Pins down the rules of forex trading that need neither a screen nor a request: market hours, the
 * reading of incoming rows, margin, leverage, lot steps, typed levels and the totals of closed
 * trades. Raw rows go through the normalize functions first, and the resulting records go into the
 * rules. One fixed list of markets serves several tests, so a changed price there shifts expected
 * figures elsewhere.
 */
import Big from 'big.js'
import { normalizeAccount, normalizeForexPosition, normalizeHistory, normalizeSymbol } from './forexRecords'
import { dollarsPerUnit, fmtFx, isForexMarketOpen, lotsText, readLevels } from './forexRules'
import { estimatedOutcome, outcomeText } from './levels/levelRules'
import { filterTrades, summaryOf } from './positions/historyRules'
import { matchingInstruments } from './terminal/sheets/pickerRules'
import {
  activeSymbolOf,
  dollars,
  effectiveLeverageOf,
  estimatedMargin,
  instrumentOf,
  marginTone,
  stepLots,
} from './terminal/terminalRules'

// New York is four hours behind UTC in July and five in January, so 17:00 there is 21:00Z or
// 22:00Z. The rows just after midnight catch an hour given as 24 instead of 0: on Friday, 24 is
// not below 17 and would close the market.
test.each([
  ['2026-07-03T20:59:00Z', true, 'Friday 16:59 in summer'],
  ['2026-07-03T21:00:00Z', false, 'Friday 17:00'],
  ['2026-01-02T21:59:00Z', true, 'Friday 16:59 in winter'],
  ['2026-07-04T16:00:00Z', false, 'Saturday'],
  ['2026-07-05T20:59:00Z', false, 'Sunday 16:59'],
  ['2026-07-05T21:00:00Z', true, 'Sunday 17:00'],
  ['2026-07-08T04:30:00Z', true, 'Wednesday just after midnight'],
  ['2026-07-08T23:30:00Z', true, 'Wednesday evening'],
  ['2026-07-10T04:30:00Z', true, 'Friday just after midnight'],
])('at %s the market is open: %s (%s)', (time, open) => {
  expect(isForexMarketOpen(new Date(time))).toBe(open)
})

test('rows that leave fields out, write null or send figures as texts', () => {
  const market = normalizeSymbol({ symbol: 'eurusd', digits: '3', spread: 1.8, bid: '1.08345', ask: '' })
  expect(market).toMatchObject({ symbol: 'EURUSD', description: 'eurusd', category: 'forex', digits: 3 })
  expect(market).toMatchObject({ spreadPips: 1.8, bid: 1.08345, ask: undefined, contractSize: 100_000 })
  expect(normalizeSymbol({ digits: null }).digits).toBe(0)
  for (const digits of [undefined, 'x', 9, -1, 2.5]) expect(normalizeSymbol({ digits }).digits).toBe(5)
  // Without a side the position is a BUY, a null profit gives way to `pnl`, and a stop loss of 0
  // means that none is set.
  const position = normalizeForexPosition({
    id: 7,
    symbol: 'gold',
    unrealizedPnl: null,
    pnl: 12,
    stopLoss: 0,
  })
  expect(position).toMatchObject({ id: '7', side: 'BUY', unrealizedPnl: 12, stopLoss: undefined })
  expect(normalizeAccount({ balance: 50 })).toMatchObject({
    balance: 50,
    leverage: 100,
    breakdownState: 'legacy',
    equity: undefined,
  })
  expect(normalizeAccount({ equity: 'soon', usedMargin: null })).toMatchObject({
    equity: undefined,
    usedMargin: 0,
  })
})

/**
 * The middle prices are 1.09 for EURUSD, 150 for USDJPY, 1.25 for GBPUSD and 0.86 for EURGBP. SEK
 * has no pair with the dollar and BTCUSD has no price, for the cases without a margin. XAUUSD must
 * stay behind the third row, where a test below cuts the list.
 */
const markets = [
  { symbol: 'EURUSD', bid: 1.08, ask: 1.1, category: 'forex' },
  { symbol: 'USDJPY', bid: 149, ask: 151, category: 'forex', digits: 3 },
  { symbol: 'GBPUSD', bid: 1.24, ask: 1.26, category: 'forex' },
  { symbol: 'EURGBP', bid: 0.85, ask: 0.87, category: 'forex' },
  { symbol: 'EURSEK', bid: 11, ask: 11.2, category: 'forex' },
  { symbol: 'XAUUSD', bid: 2300, ask: 2302, category: 'metal', contractSize: 100, maxLeverage: 30 },
  { symbol: 'GOLD', name: 'Gold spot', bid: 2300, ask: 2302, category: 'metal', contractSize: 100 },
  { symbol: 'BTCUSD', category: 'crypto', contractSize: 1 },
].map(normalizeSymbol)

test('the chosen instrument is shown, else gold, else the first', () => {
  expect(activeSymbolOf([], 'EURCHF')).toBe('EURCHF')
  expect(activeSymbolOf(markets, 'EURUSD')).toBe('EURUSD')
  expect(activeSymbolOf(markets, 'EURCHF')).toBe('XAUUSD')
  expect(activeSymbolOf(markets.slice(0, 3), 'EURCHF')).toBe('EURUSD')
})

// With 30 allowed, a choice of 100 comes down to 25, the highest option on offer that is not above
// the limit. An instrument that allows 0 gives 0.
test.each([
  [100, 30, 25],
  [100, 100, 100],
  [500, 200, 200],
  [100, 0, 0],
])('a chosen leverage of %d on an instrument that allows %d is %d', (chosen, highest, used) => {
  expect(effectiveLeverageOf(chosen, highest)).toBe(used)
})

// At a leverage of 100, one lot of EURGBP is 100,000 × 0.86 pounds, times 1.25 dollars a pound,
// divided by 100: $1,075. A tenth of a lot of gold is 10 units at 2,301, which makes $230.1.
test.each([
  ['EURUSD', 1, '$1,090'],
  // 100,000 dollars, and not 15,000,000 yen taken for dollars.
  ['USDJPY', 1, '$1,000'],
  ['EURGBP', 1, '$1,075'],
  ['EURSEK', 1, '--'],
  ['GOLD', 0.1, '$230.1'],
  ['GOLD', 0, '$0'],
  ['BTCUSD', 1, '--'],
])('in %s, an order of %d lots puts aside %s', (symbol, lots, margin) => {
  expect(dollars(estimatedMargin(lots, instrumentOf(markets, symbol, 100)))).toBe(margin)
})

test('a stop in yen is told in dollars, and a price that is none tells nothing', () => {
  const position = { side: 'BUY', openPrice: 150, volume: 1 }
  const outcome = (typed: string, rate = dollarsPerUnit('USDJPY', markets)) =>
    estimatedOutcome(typed, position, 100_000, rate)
  // One yen is 1/150 dollar at the middle price, so a fall of 1 yen on 100,000 units is -100,000 /
  // 150 = -666.67.
  expect(outcomeText(outcome('149')!)).toBe('$-666.67')
  expect(outcomeText(outcome('150')!)).toBe('+$0')
  const sale = { ...position, side: 'SELL' }
  expect(outcomeText(estimatedOutcome('149', sale, 1000, 1)!)).toBe('+$1,000')
  for (const typed of ['', '0', '1,0850', 'abc']) expect(outcome(typed)).toBeUndefined()
  // Called directly, since passing undefined to `outcome` would bring back its default rate.
  expect(estimatedOutcome('149', sale, 100_000, undefined)).toBeUndefined()
})

// At a boundary the step depends on the direction: from 1.00 it is 0.10 down but 0.50 up, and from
// 5.00 it is 0.50 down but 1.00 up. Results stay between 0.01 and 100.00, even from a start
// outside that range.
test.each([
  ['1.00', '0.90', '1.50'],
  ['0.05', '0.04', '0.10'],
  ['0.20', '0.15', '0.30'],
  ['5.00', '4.50', '6.00'],
  ['0.01', '0.01', '0.02'],
  ['99.50', '98.50', '100.00'],
  ['250', '100.00', '100.00'],
  ['0', '0.01', '0.01'],
])('from %s lots one step goes down to %s and up to %s', (lots, less, more) => {
  expect([stepLots(new Big(lots), -1), stepLots(new Big(lots), 1)]).toEqual([less, more])
})

test('prices and lots as people read them and as they are sent', () => {
  expect([fmtFx(1.234565), fmtFx(0, 2), fmtFx(1.005, 2), fmtFx(undefined), fmtFx(Infinity)]).toEqual([
    '1.23457',
    '0.00',
    '1.01',
    '--',
    '--',
  ])
  expect([lotsText(new Big(0.1)), lotsText(new Big('0.005')), lotsText(new Big(2))]).toEqual([
    '0.10',
    '0.005',
    '2.00',
  ])
  // An empty field leaves its key out, whereas 0 is kept because the text '0' is truthy. A wrong
  // price comes back as it was typed, which tells it apart from an object of levels.
  expect(readLevels('', ' 2,300.50 ')).toEqual({ tp: '2300.5' })
  expect(readLevels('0', '')).toEqual({ sl: '0' })
  for (const wrong of ['1,0850', '-1', 'abc']) expect(readLevels(wrong, '')).toBe(wrong)
})

test('the margin level is red below 100, then gold, and green from 200', () => {
  const tone = (usedMargin: number, marginLevel: number) =>
    marginTone(normalizeAccount({ usedMargin, marginLevel }))
  expect([tone(0, 0), tone(5, 99), tone(5, 100), tone(5, 200)]).toEqual([undefined, 'down', 'gold', 'up'])
})

test('instruments are found by name, text and kind', () => {
  const found = (search: string, category: Parameters<typeof matchingInstruments>[2]) =>
    matchingInstruments(markets, search, category).map(({ symbol }) => symbol)
  expect(found(' gbp', 'all')).toEqual(['GBPUSD', 'EURGBP'])
  // GOLD is a metal, yet a search under forex finds it by its name: typed text outweighs the
  // chosen kind.
  expect(found('spot', 'forex')).toEqual(['GOLD'])
  expect(found('', 'metals')).toEqual(['XAUUSD', 'GOLD'])
  expect(found('', 'crypto')).toEqual(['BTCUSD'])
})

test('closed trades are added up, and filtered by how they were closed', () => {
  const trade = (realizedPnl: number, closeReason = '', status = '') =>
    normalizeHistory({ realizedPnl, closeReason, status })
  // A trade that ends at 0 counts as a trade but not as a win, so one win in three makes 33%.
  expect(summaryOf([trade(10), trade(-4), trade(0)])).toMatchObject({ total: '+$6.00', winRate: '33%' })
  expect(summaryOf([trade(-3.2)])).toMatchObject({ total: '$-3.20', tone: 'down' })
  expect(summaryOf([])).toMatchObject({ total: '$0.00', trades: '0', winRate: '—' })
  const all = [trade(1, 'LIQUIDATED'), trade(2, '', 'CLOSED'), trade(3, 'closed'), trade(4, 'TAKE_PROFIT')]
  expect(filterTrades(all, 'CLOSED').map(({ realizedPnl }) => realizedPnl)).toEqual([2])
  expect(filterTrades(all, 'LIQUIDATED').map(({ realizedPnl }) => realizedPnl)).toEqual([1])
})
