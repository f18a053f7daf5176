/*
 * Checks the pure order rules without a screen: which fields each order type sends, which drafts
 * are refused and for what reason, and how numbers are written. Each case starts from one valid
 * limit purchase and changes only what matters to it.
 */
import { checkOrder, orderFields, orderTotal, priceText, sanitize8, type OrderDraft } from './orderRules'

const draft = (changes: Partial<OrderDraft> = {}): OrderDraft => ({
  side: 'buy',
  orderType: 'limit',
  timeInForce: 'POST_ONLY',
  price: '650.50',
  stopPrice: '',
  callbackRate: '',
  amount: '0.5',
  ...changes,
})

test.each<[string, Partial<OrderDraft>, object]>([
  ['a limit purchase', {}, { type: '1', timeInForce: 'POST_ONLY', amount: '0.5', price: '650.5' }],
  [
    'a market purchase names the money, cut and not rounded',
    { orderType: 'market' },
    { type: '0', amount: '325.06', amount2: '0.5' },
  ],
  [
    'a market sale names the coins',
    { orderType: 'market', side: 'sell' },
    { type: '0', direction: '1', amount: '0.5' },
  ],
  [
    'a stop',
    { orderType: 'stop-market', stopPrice: '700.123456789', side: 'sell' },
    { type: '2', direction: '1', amount: '0.5', stopPrice: '700.12345679' },
  ],
  [
    'a trailing stop',
    { orderType: 'trailing-stop', callbackRate: '1.50' },
    { type: '3', amount: '325.06', amount2: '0.5', callbackRate: '1.5' },
  ],
])('%s', (_name, changes, fields) => {
  // The fields of a case are spread last and so replace these defaults. The draft always says
  // POST_ONLY, yet every type but limit has to send GTC. Buying 0.5 at 650.139 comes to 325.0695,
  // sent as 325.06; rounding would give 325.07.
  expect(orderFields('BNB/USDT', draft(changes), 650.139)).toEqual({
    symbol: 'BNB/USDT',
    direction: '0',
    timeInForce: 'GTC',
    ...fields,
  })
})

test('a purchase that is paid in bitcoin sends all its decimals', () => {
  const order = draft({ orderType: 'market', amount: '0.1' })
  // 0.1 × 0.04862 = 0.004862, written with eight decimals; two decimals, as for USDT, would leave
  // 0.00.
  expect(orderFields('ETH/BTC', order, 0.04862)).toMatchObject({ amount: '0.00486200', amount2: '0.1' })
})

test('the form begins at the price that the market has', () => {
  expect([64_163.05, 2.1235, 0.02154, 0.04862].map(priceText)).toEqual([
    '64163.05',
    '2.1235',
    '0.02154',
    '0.04862',
  ])
})

test('a coin worth next to nothing is ordered at the price that stands in the form', () => {
  // A last price of 0 is no obstacle, because a limit order brings its own. The text has to avoid
  // exponent notation, which the check refuses.
  expect(checkOrder(draft({ price: priceText(0.000000002115) }), 0)).toBeUndefined()
  const price = priceText(0.000011244)
  expect(price).toBe('0.000011244')
  expect(orderFields('PEPE/USDT', draft({ price }), 0.00001)).toMatchObject({ price })
  const stop = draft({ orderType: 'stop-market', stopPrice: price })
  expect(orderFields('PEPE/USDT', stop, 0.00001)).toMatchObject({ stopPrice: price })
})

test('what was typed is checked as it will be sent', () => {
  const problem = (changes: Partial<OrderDraft>, last = 650) => checkOrder(draft(changes), last)
  expect(problem({})).toBeUndefined()
  // '0,5' is refused as an amount, not read as 0.5 or as 05.
  expect(['', '0', '1e3', '0,5', 'abc'].map((amount) => problem({ amount }))).toEqual(Array(5).fill('amount'))
  expect(problem({ price: '0.0000000000001' })).toBe('price')
  expect(problem({ orderType: 'market' }, 0)).toBe('noMarketPrice')
  expect(problem({ orderType: 'limit' }, 0)).toBeUndefined()
  // A market sale names coins, so it passes without a market price, unlike the purchase above.
  expect(problem({ orderType: 'market', side: 'sell' }, 0)).toBeUndefined()
  expect(problem({ orderType: 'stop-market' })).toBe('stopPrice')
  expect(problem({ orderType: 'stop-market', price: '', stopPrice: '700' })).toBeUndefined()
  // Both ends of the range, 0.1 and 10, are allowed, and the nearest steps outside it are not.
  const rates = ['', '0.09', '0.1', '10', '10.01'].map((callbackRate) =>
    problem({ orderType: 'trailing-stop', price: '', callbackRate }),
  )
  expect(rates).toEqual(['callbackRate', 'callbackRate', undefined, undefined, 'callbackRate'])
})

test('the total, and cleaned numbers', () => {
  // An empty limit price counts as zero and doesn't fall back to the market's 650.
  expect(orderTotal(draft({ price: '' }), 650)).toBe(0)
  expect(['650.50', '0.123456789', 'abc', '1,000.10'].map(sanitize8)).toEqual([
    '650.5',
    '0.12345679',
    'abc',
    '1000.1',
  ])
})
