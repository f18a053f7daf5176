/*
 * Pins down how the rules for bots treat unclear input: unknown states, missing figures,
 * half-filled forms and answers of the wrong shape. The readers in botRecords turn a raw answer
 * into records, and botRules decides what may be done, shown or sent, so the tests feed in plain
 * values and compare plain results. No case leaves state behind for another, so their order
 * doesn't matter.
 */
import { readBotConfig, readBotRows } from './botRecords'
import {
  archiveActionKind,
  buildRestartBotParams,
  canStartBot,
  checkSpendingLimit,
  prefillRestartReserve,
  readPnl,
  stateLabel,
  typeLabel,
} from './botRules'

test('unknown states allow no action, and unknown names are shown as they come', () => {
  // The sets of states are matched letter by letter, so 'draft' isn't DRAFT. Null and undefined
  // are looked up as '', which no set holds.
  expect([undefined, null, '', 'draft', 'FROZEN'].some(canStartBot)).toBe(false)
  expect(['DRAFT', 'STOPPED', 'RUNNING', undefined].map(archiveActionKind)).toEqual([
    'delete',
    'archive',
    undefined,
    undefined,
  ])
  expect([typeLabel(null), typeLabel('DCA'), typeLabel('MARTIAN')]).toEqual(['--', 'DCA', 'MARTIAN'])
  expect(stateLabel('FROZEN')).toBe('FROZEN')
})

test('profit that is missing or no number is unknown, not 0', () => {
  // Number('') would give 0, so a blank figure must become null before anyone adds it up or shows
  // it.
  expect(readPnl({ realizedPnl: '', unrealizedPnl: '0', netPnl: 12.5 })).toEqual({
    realized: null,
    unrealized: 0,
    net: 12.5,
  })
  expect(readPnl(undefined).net).toBeNull()
})

const recurring = (perBuyQuote: unknown) => JSON.stringify({ perBuyQuote })
// A limit above 0 is offered as its own trimmed text, so 250.50 keeps its last zero. Without one,
// a recurring buy offers ten purchases: 12.5 × 10 = 125. The row with 0.07 guards the exact
// decimals, since plain numbers would give 0.7000000000000001.
test.each([
  [' 250.50 ', 'SPOT_GRID', '{}', ' usdc ', ['USDC', '250.50']],
  [0, 'RECURRING_BUY', recurring('12.5'), '', ['USDT', '125']],
  [null, 'RECURRING_BUY', recurring('0.07'), '', ['USDT', '0.7']],
  ['', 'RECURRING_BUY', 'no json', '', ['USDT', '']],
  [null, 'DCA', recurring('5'), '', ['USDT', '']],
])('limit %j, %s, %s, coin %j: a restart offers %j', (budgetCap, type, params, quoteCoin, fields) => {
  // Object.values follows the order in which the result's fields are written: coin first, then
  // amount.
  expect(Object.values(prefillRestartReserve({ budgetCap }, { type, params, quoteCoin }))).toEqual(fields)
})

// An empty object means "no limit, go on", while undefined means "don't send this". A missing coin
// falls back to USDT, except for a recurring buy, which must name one.
test.each([
  ['RECURRING_BUY', '', '100', undefined],
  ['RECURRING_BUY', 'USDT', '', undefined],
  ['SPOT_GRID', 'usdc', '', {}],
  ['SPOT_GRID', '', '50', { reserveCoin: 'USDT', reserveAmount: '50' }],
  ['SPOT_GRID', 'usdc', ' .5 ', { reserveCoin: 'USDC', reserveAmount: '0.5' }],
  [undefined, 'USDT', '0', undefined],
  [undefined, 'USDT', '-5', undefined],
  [undefined, 'USDT', '1,000', undefined],
])('the limit of %s typed as "%s" and "%s" is %j', (type, coin, amount, fields) => {
  expect(checkSpendingLimit(type, coin, amount)).toEqual(fields)
})

test('a restart leaves out what is blank', () => {
  expect(buildRestartBotParams(7, { reserveCoin: '  ', reserveAmount: ' 5 ' })).toEqual({
    botId: '7',
    reserveAmount: '5',
  })
})

test('only types and pairs that the exchange has clearly enabled are offered', () => {
  // Types and pairs are stored in capitals, so 'dca' is found as DCA. A 1 isn't true, so ETH/USDT
  // isn't eligible, and 'much' gives it no minimum. Entries without a name are dropped.
  const config = readBotConfig({
    strategies: [{ type: 'dca', enabled: true }, { type: 'TWAP', enabled: false }, { enabled: true }],
    pairs: [
      { symbol: 'btc/usdt', eligible: true, effectiveMinNotional: '5' },
      { symbol: 'ETH/USDT', eligible: 1, effectiveMinNotional: 'much' },
      { eligible: true },
    ],
  })
  expect(config?.enabledStrategies).toEqual(new Set(['DCA']))
  expect(config?.eligibleSymbols).toEqual(new Set(['BTC/USDT']))
  expect(config?.effectiveMinBySymbol).toEqual(new Map([['BTC/USDT', 5]]))
  expect(readBotConfig(null)).toBeNull()
})

test('an unreadable list of bots is no empty one', () => {
  // The call is wrapped in a function so that expect can catch what it throws.
  expect(() => readBotRows('busy')).toThrow('Request failed')
  expect(readBotRows([{ instance: { id: 7, state: 'RUNNING' } }, { instance: {} }])).toHaveLength(1)
})
