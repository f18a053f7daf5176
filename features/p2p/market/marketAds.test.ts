/*
 * Checks, on plain records and without a server, how ads are mapped, filtered, sorted and counted,
 * and what becomes of a typed amount.
 */
import { levelOptions, mapAd, shownAds } from './marketAds'
import { activeFilterCount, amountToAsk, DEFAULT_P2P_FILTERS, typedFilterAmount } from './marketFilters'

// "wise" and "WISE" count as one type, and the first spelling stays, while entries without a type
// aren't merged. The flags are read only when the list gives nothing, and the text '1' isn't the
// number 1 they need.
test.each([
  [{ paymentMethods: [{ methodType: 'wise' }, { methodType: 'WISE' }, {}, {}] }, ['wise', '', '']],
  [{ paymentMethods: [], payBank: 1, payTelegram: 1, payAlipay: '1' }, ['BANK_TRANSFER', 'TELEGRAM']],
  [{ paymentMethods: null }, []],
])('the payment types of %j', (row, codes) => {
  expect(mapAd(row).paymentMethods).toEqual(codes)
})

test('an offer reads its own figures before those of its trader', () => {
  const trader = { name: 'Kite', totalTrades: 12.9, completionRate: 98.5, onlineStatus: true }
  const ofTrader = mapAd({ id: 7, direction: '1', price: '1.02', effectivePrice: '', trader })
  expect(ofTrader).toMatchObject({ id: '7', isForBuyers: true, price: 0, merchantName: 'Kite' })
  expect(ofTrader).toMatchObject({ totalTrades: 12, completionRate: 98.5, online: true })
  // An empty name and a count of 0 are values, so `??` doesn't go on to the trader's.
  const own = mapAd({ merchantName: '', totalTrades: 0, trader })
  expect(own).toMatchObject({ isForBuyers: false, merchantName: '', totalTrades: 0 })
})

const ads = [
  { merchantName: 'Alimart', price: 3, level: 2, levelName: 'Gold', totalTrades: 5 },
  { merchantName: 'Kite', price: 1, level: 0, totalTrades: 9 },
  { merchantName: 'Cali', price: 2, level: 2, levelName: 'Other', totalTrades: 9 },
].map(({ level, levelName, ...ad }) => mapAd({ ...ad, merchantLevel: level, merchantLevelName: levelName }))
/**
 * Sorting acts on the new array that the filter makes, so `ads` keeps its order from call to call.
 */
const names = (filters: object, search = '') =>
  shownAds(ads, { ...DEFAULT_P2P_FILTERS, ...filters }, search).map(({ merchantName }) => merchantName)

test('filters, search and order act on what has been read', () => {
  expect(names({})).toEqual(['Alimart', 'Kite', 'Cali'])
  expect(names({ sortBy: 'priceLow' })).toEqual(['Kite', 'Cali', 'Alimart'])
  // Kite and Cali both have 9 trades: equal ads keep the order in which they were read.
  expect(names({ sortBy: 'trades' })).toEqual(['Kite', 'Cali', 'Alimart'])
  expect(names({ level: 2 }, ' ali ')).toEqual(['Alimart', 'Cali'])
  // Two names occur for level 2, and the first one read wins. Level 0 has none, so the callback
  // names it.
  expect(levelOptions(ads, (n) => `Level ${n}`)).toEqual([
    { level: 0, name: 'Level 0' },
    { level: 2, name: 'Gold' },
  ])
})

test.each([
  ['1,000 ', '1000', '1000'],
  ['2 500', '2500', '2500'],
  ['5.', '5.', '5.'],
  ['1,0', '1,0', ''],
  ['0,5', '0,5', ''],
  ['', '', ''],
])('the typed amount %j is kept as %j and asks for %j', (typed, left, asked) => {
  expect(typedFilterAmount(typed)).toBe(left)
  expect(amountToAsk(left)).toBe(asked)
})

test('filters are counted', () => {
  expect(activeFilterCount(DEFAULT_P2P_FILTERS)).toBe(0)
  // Level 0 counts as a filter, since only undefined means any.
  expect(activeFilterCount({ sortBy: 'priceLow', payType: 'WISE', amount: '5', level: 0 })).toBe(4)
})
