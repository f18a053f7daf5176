/*
 * Checks the rules of the futures order form: which drafts are refused, which fields are sent, how
 * a contract limits a draft, and how amounts and costs are worked out. The cases spread a few
 * changes over one shared draft, so each shows only what matters to it. Two contracts run through
 * them: a linear one, sized in coins and reckoned by the app, and an inverse one, sized in whole
 * contracts and reckoned from previews. The functions are pure, so prices, balances and positions
 * are passed in and no request is made.
 */
import { mapContractSpec } from '#/features/futures/rules/contracts'
import { readOrderPreview } from '#/features/futures/rules/orderEstimates'
import { amountToSend, estimateOrder, shownPercent, sizeOrder, type OrderInputs } from './estimates'
import { checkOrder, fitDraft, orderFields, untouched, wrongText, type OrderDraft } from './orderRules'
import { previewBody } from './previews'

const linear = mapContractSpec({ id: 101, marginCoin: 'USDT', isolatedEnabled: true })
const inverse = mapContractSpec({
  id: 901,
  type: 1,
  settle_coin: 'BTC',
  contract_face: 100,
  limit_stop_enabled: 1,
})
/**
 * A market long of 0.010 coins. `amount` has to come after `...untouched`, which would empty it
 * again.
 */
const draft: OrderDraft = {
  closing: false,
  side: 'long',
  orderType: 'market',
  marginMode: 'isolated',
  leverage: 10,
  chosenMode: 'isolated',
  chosenLeverage: 10,
  price: '',
  levelsOn: false,
  ...untouched,
  amount: '0.010',
}
/**
 * The two prices differ on purpose: levels are held against the mark price, and the last price
 * only steps in when the mark is 0.
 */
const market = { markPrice: 50_000, lastPrice: 50_010 }

// Each row holds changes to the draft and the problem expected. A comma passes as a thousands
// separator, as in 40,000, but 0,5 is refused. A level equal to the entry is refused too: a long's
// stop loss at 50000 with the mark at 50,000.
test.each<[Partial<OrderDraft>, string | undefined]>([
  [{}, undefined],
  [{ amount: '' }, 'amount'],
  [{ amount: '0,5' }, 'amount'],
  [{ orderType: 'limit', price: '12 USDT' }, 'price'],
  [{ orderType: 'stop-market' }, 'trigger'],
  // Reducing takes place at the market, whatever else was typed.
  [{ closing: true, orderType: 'limit', levelsOn: true, stopLoss: '1e9' }, undefined],
  [{ levelsOn: true, takeProfit: '49000' }, 'tpAboveLong'],
  [{ levelsOn: true, stopLoss: '50000' }, 'slBelowLong'],
  [{ levelsOn: true, side: 'short', takeProfit: '51000' }, 'tpBelowShort'],
  [{ levelsOn: true, side: 'short', stopLoss: '49000' }, 'slAboveShort'],
  [{ levelsOn: true, takeProfit: 'soon' }, 'price'],
  [{ takeProfit: '49000', stopLoss: 'soon' }, undefined],
  // A stop begins at its trigger, a limit order at its price.
  [{ levelsOn: true, orderType: 'stop-market', trigger: '52000', stopLoss: '51000' }, undefined],
  [{ levelsOn: true, orderType: 'stop-market', trigger: '52000', takeProfit: '51000' }, 'tpAboveLong'],
  [{ levelsOn: true, orderType: 'limit', price: '40,000', stopLoss: '41000' }, 'slBelowLong'],
])('%j: %s', (changes, problem) => expect(checkOrder({ ...draft, ...changes }, linear, market)).toBe(problem))

// Readable and unreadable texts are mixed, since `wrongText` has to find the field at fault by
// parsing again: the limit price first, then take-profit, and stop-loss as what remains.
test('a refusal explains the text of the field that is wrong', () => {
  const typed = { ...draft, amount: '1', price: '2', trigger: '3', takeProfit: '4', stopLoss: '5,5' }
  expect(wrongText('amount', typed)).toBe('1')
  expect(wrongText('trigger', typed)).toBe('3')
  // A market order hides its price, and that of a limit order may be right.
  expect(wrongText('price', { ...typed, price: '2,2' })).toBe('5,5')
  // The limit price 2 can be read, and so can the take-profit 4, which leaves the stop-loss.
  expect(wrongText('price', { ...typed, orderType: 'limit' })).toBe('5,5')
  expect(wrongText('price', { ...typed, takeProfit: '4,4' })).toBe('4,4')
  expect(wrongText('price', { ...typed, orderType: 'limit', price: '2,2' })).toBe('2,2')
})

// The hidden fields are filled in for each linear case, and `toEqual` fails on an extra key, so a
// hidden value that slipped into the request would show.
test('what is sent is what was typed, and nothing that the form hides', () => {
  const common = { contractCoinId: '101', direction: '0', leverage: '10', marginMode: 'isolated' }
  const hidden = { price: '1', trigger: '2', takeProfit: '60000', stopLoss: '40000' }
  const fields = (changes: Partial<OrderDraft>) =>
    orderFields('BTC/USDT', { ...draft, ...hidden, ...changes }, linear)
  expect(fields({})).toEqual({ ...common, type: '0', volume: '0.010', currency_name: 'BTC' })
  // Typed numbers are tidied for sending: "60,000." becomes 60000 and ".5" becomes 0.5, while the
  // 0.010 above keeps its last zero.
  expect(fields({ orderType: 'limit', price: '60,000.', levelsOn: true, amount: '.5' })).toEqual({
    ...common,
    type: '1',
    volume: '0.5',
    currency_name: 'BTC',
    entrustPrice: '60000',
    targetProfitPrice: '60000',
    stopLossPrice: '40000',
  })
  expect(fields({ orderType: 'stop-market', trigger: '52000' })).toMatchObject({
    type: '2',
    entrustPrice: '0',
    triggerPrice: '52000',
  })
  // Closing overrides the limit type with code 0 and drops price and levels, although `levelsOn`
  // is set.
  expect(fields({ closing: true, side: 'short', orderType: 'limit', levelsOn: true })).toEqual({
    ...common,
    direction: '1',
    type: '0',
    volume: '0.010',
    currency_name: 'BTC',
    reduceOnly: 'true',
  })
  // This pair has no slash to split at: the currency comes from the contract's margin coin.
  expect(orderFields('BTCUSD', { ...draft, amount: '7' }, inverse)).toMatchObject({
    volume: '7',
    currency_name: 'BTC',
  })
  // 7.5 contracts are refused, and not read as 7 or 75.
  expect(['7.5', '7'].map((amount) => checkOrder({ ...draft, amount }, inverse, market))).toEqual([
    'amount',
    undefined,
  ])
})

test('a draft follows its contract, and waits for it', () => {
  // `Object.values` follows the key order of what `fitDraft` returns: leverage, margin mode, order
  // type. Reordering those keys there breaks these lists.
  const fit = (row: object | undefined, changes: Partial<OrderDraft> = {}, assetMode = 'SINGLE_ASSET') =>
    Object.values(fitDraft({ ...draft, ...changes }, row && mapContractSpec(row), assetMode))
  expect(fit(undefined, { orderType: 'limit' })).toEqual([10, 'isolated', 'limit'])
  // From a chosen 10, the step to 5 is shorter than the one to 20. Isolated margin isn't enabled
  // in this row, so the mode turns to cross.
  expect(fit({ leverage: '5,20,50' }, { orderType: 'limit' })).toEqual([5, 'cross', 'limit'])
  // 8 and 12 are equally far from 10, and the lower one is taken.
  expect(fit({ leverage: '8,12', isolatedEnabled: true })).toEqual([8, 'isolated', 'market'])
  expect(fit({ isolatedEnabled: true }, {}, 'MULTI_ASSET')).toEqual([10, 'cross', 'market'])
  // This inverse row doesn't enable limit orders, so the type falls back to market.
  expect(fit({ type: 1 }, { chosenMode: 'cross', orderType: 'limit' })).toEqual([10, 'isolated', 'market'])
  // What the contract before has forced is not kept: the user's choice is.
  const forced = { marginMode: 'cross', leverage: 1, chosenLeverage: 3 } as const
  expect(fit({ isolatedEnabled: true, leverage: '1,2,3,5' }, forced)).toEqual([3, 'isolated', 'market'])
})

test('the exchange works out the figures of a coin-margined order for each side, the app those of others', () => {
  const ask = (row: object) => readOrderPreview(row)
  const inputs: OrderInputs = {
    draft: { ...draft, amount: '7' },
    contract: inverse,
    available: '0.01',
    feeRate: 0.0005,
    previews: {
      long: ask({ requiredMargin: '0.0014', openFee: '0.000007', estLiqPrice: 45_000, notionalUsd: 700 }),
      short: ask({ requiredMargin: '0.0014', openFee: '0.000007', estLiqPrice: 56_000 }),
    },
    onePreview: ask({ requiredMargin: 0.0002, openFee: 0.0001 }),
    held: undefined,
  }
  const { most, ...others } = estimateOrder(inputs, 50_000)
  // One contract costs 0.0002 margin plus 0.0001 fee. A balance of 0.01 pays for 33.3 of them, cut
  // to 33.
  expect(most?.toFixed()).toBe('33')
  expect(others).toEqual({
    margin: 0.0014,
    fee: 0.000007,
    liquidation: { long: 45_000, short: 56_000 },
    notional: 700,
  })
  expect(sizeOrder(inputs, 50_000, 50)).toEqual({ amount: '16', pctActive: 50 })

  const linearInputs = { ...inputs, draft, contract: linear, available: '1000' }
  // 0.010 coins at 50,000 are worth 500: a tenth of that is margin at leverage 10, and 0.0005 of
  // it is the fee.
  expect(estimateOrder(linearInputs, 50_000)).toMatchObject({ margin: 50, fee: 0.25 })
  // Each coin takes 5000 margin and 25 fee, so 1000 buys 1000 / 5025 coins, cut after eight
  // decimals.
  expect(sizeOrder(linearInputs, 50_000, 100).amount).toBe('0.19900497')
  const all = { percent: 100, amount: '0.19900497' }
  const sent = (markPrice: number, changes: Partial<OrderDraft> = {}) =>
    amountToSend({ ...linearInputs, draft: { ...draft, ...all, ...changes } }, markPrice)
  // At the market only 99.8% of the balance is used. At 50,000 that is 998 / 5025, less than the
  // amount in the draft, so it replaces it. At 49,000 it would buy more, and the draft's amount
  // stays: sending may shrink an order but not enlarge it.
  expect([49_000, 50_000, 51_000].map((price) => sent(price))).toEqual([
    '0.19900497',
    '0.19860696',
    '0.19471271',
  ])
  // The slider stands at 0 again once the balance is another one.
  expect(sent(51_000, { sizedFrom: 9_000 })).toBe(all.amount)
  // A stop is sized at its trigger of 50000, not at the mark of 40,000, and still with 99.8%, as
  // it fills at the market.
  expect(sent(40_000, { orderType: 'stop-market', trigger: '50000' })).toBe('0.19860696')
  const limit = { orderType: 'limit', price: '50000' } as const
  // The long waits below the mark and may use the full balance. The short at the same price fills
  // at once, so it is sized at 50,010 with 99.8%.
  expect([sent(50_010, limit), sent(50_010, { ...limit, side: 'short' })]).toEqual([
    '0.19900497',
    '0.19856725',
  ])
  // The price was raised after the amount had been sized: still below the market, and above it.
  expect([sent(50_010, { ...limit, price: '50007' }), sent(50_000, { ...limit, price: '60000' })]).toEqual([
    '0.19897711',
    '0.1655058',
  ])
  // Thousands of contracts may cost more than the rounded cost of one tells.
  const contracts = { ...inputs.draft, ...limit, percent: 100, amount: '3333' }
  // At a mark of 50,010 the share is 99.8%: 0.998 / 0.0003 gives 3326. At 40,000 a contract takes
  // 50000 / 40000 = 1.25 times the coins, so the share drops to 79.84% and 2661 remain.
  const sentContracts = (markPrice: number) =>
    amountToSend({ ...inputs, available: '1', draft: contracts }, markPrice)
  // A long fills at the market, where a contract takes more coins than at a limit above it.
  expect([50_010, 40_000].map(sentContracts)).toEqual(['3326', '2661'])
  expect([sent(50_000, { closing: true }), sent(50_000, { percent: undefined })]).toEqual([
    all.amount,
    all.amount,
  ])
  // The estimate of a stop matches that of a market order at a mark of 60,000, whatever the mark
  // is now.
  const stop = { ...linearInputs, draft: { ...draft, orderType: 'stop-market', trigger: '60,000' } as const }
  expect(estimateOrder(stop, 50_000)).toEqual(estimateOrder(linearInputs, 60_000))
  // Without a mark price.
  expect(estimateOrder(linearInputs, 0)).toMatchObject({ margin: 0, most: undefined, liquidation: {} })
})

test('the slider takes its share of what the button uses, and goes back once that is another share', () => {
  // Direction 0 is a long position and 1 a short one.
  const held = [
    { direction: 0, volume: 0.2 },
    { direction: 1, volume: 0.5 },
  ]
  // `sizedFrom` is 10,000, the balance of 1000 times leverage 10, so the slider's 50% holds until
  // a case changes one of them.
  const inputs = (changes: Partial<OrderDraft>, available = '1000'): OrderInputs => ({
    draft: { ...draft, percent: 50, sizedFrom: 10_000, ...changes },
    ...{ contract: linear, available, feeRate: 0.0005, onePreview: undefined, held },
    previews: { long: undefined, short: undefined },
  })
  // "Close Long" sells.
  const closing = { closing: true, amount: '0.25' }
  const closed = (changes: Partial<OrderDraft>) => amountToSend(inputs({ ...closing, ...changes }), 50_000)
  // The side is that of the order, not of the position: `short` closes the long 0.2, and half of
  // it is 0.1.
  expect([closed({ side: 'short' }), closed({ side: 'long' })]).toEqual(['0.1', '0.25'])
  expect(closed({ side: 'short', percent: undefined })).toBe('0.25')
  expect(amountToSend({ ...inputs(closing), held: [] }, 50_000)).toBe('0.25')
  // Half of one contract is none, and never a share of the other side.
  const contracts = {
    contract: inverse,
    held: [
      { direction: 0, volume: 1 },
      { direction: 1, volume: 8 },
    ],
  }
  expect(amountToSend({ ...inputs({ ...closing, side: 'short', amount: '4' }), ...contracts }, 50_000)).toBe(
    '',
  )

  // Buying power may drift 5% from `sizedFrom`: 10,490 is 4.9% off and keeps the 50, 9,400 is 6%
  // off and resets it. Closing ignores the balance, and an unknown balance gives NaN, which fails
  // the comparison and leaves the slider alone.
  expect([
    shownPercent(inputs({}, '1049')),
    shownPercent(inputs({}, '940')),
    shownPercent(inputs({ leverage: 5 })),
    shownPercent(inputs({ leverage: 5, closing: true })),
    shownPercent({ ...inputs({}), available: undefined }),
  ]).toEqual([50, 0, 0, 50, 50])
})

test('the exchange is asked about whole contracts, at the price of the order where it has one', () => {
  const limit: OrderDraft = { ...draft, amount: '7', orderType: 'limit', price: '60,000', side: 'short' }
  expect(previewBody(limit, inverse, 'order')).toEqual({
    contractCoinId: '901',
    direction: '1',
    leverage: '10',
    volume: '7',
    marginMode: 'isolated',
    price: '60000',
  })
  // The limit price is still in the draft, but a stop is asked about at its trigger.
  const stop = { ...limit, orderType: 'stop-market', trigger: '70000' } as const
  expect(previewBody(stop, inverse, 'order')).toMatchObject({ price: '70000' })
  // Asking about one contract ignores the amount, and an unreadable price is sent as empty text.
  expect(previewBody({ ...limit, price: 'x' }, inverse, 'one')).toMatchObject({ volume: '1', price: '' })
  // Without an amount there is no body, which keeps the preview query switched off.
  expect(previewBody({ ...limit, amount: '' }, inverse, 'order')).toBeUndefined()
})
