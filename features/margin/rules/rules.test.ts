/*
 * Pins the margin rules with plain objects shaped like the exchange's answers. Small builders fill
 * in the usual values and send each row through the real normalizers, so the loan, risk and
 * position rules are tested on records as the app reads them, fallbacks included. Expected numbers
 * lie mostly on or next to a limit, where a changed comparison or rounding shows first. The tests
 * share only constant fixtures, so their order doesn't matter.
 */
import {
  defaultBorrowCoinForSide,
  groupActiveLoans,
  owedLoans,
  rateDigits,
  repaysComplete,
  summarizeLoanWithRepayments,
} from './loans'
import {
  isFullRepay,
  normalizeAccount,
  normalizeLoan,
  normalizeOrder,
  normalizePair,
  normalizeRepayment,
  type MarginWallet,
  type WalletType,
} from './records'
import { marginRiskLevel, ratioOf, ratioText, riskScale } from './risk'
import { hasFunds, isOpenPosition, positionMetrics, positionsIn, sortedByPair } from './wallets'

const btcAt = (close: number) => new Map([['BTC/USDT', { close }]])
/**
 * No `priceOf` is passed, so `priceThen` is 0 in these wallets. A test that needs the price at
 * reading time has to call `normalizeAccount` itself.
 */
const wallets = (...rows: object[]) => normalizeAccount({ wallets: rows }).wallets
const wallet = (row: object): MarginWallet => wallets({ coin: 'BTC', ...row })[0]!
/**
 * The row is spread last and so overrides the defaults. Without a `status` the normalizer makes
 * the loan active.
 */
const loan = (row: object) => normalizeLoan({ id: 7, coin: 'USDT', principal: '60', ...row })
const btc = normalizePair({ baseCoin: 'BTC', quoteCoin: 'USDT', symbol: 'BTC/USDT', maxLeverage: '10x' })

test('rows are read as they come', () => {
  expect(btc).toMatchObject({ maxLeverage: 10, liquidationRatio: 1.1, marginCallRatio: 1.3, enabled: true })
  // A limit of '0' must fall back to 1.1: with 0 as the limit, no positive ratio could ever be
  // below it.
  expect(normalizePair({ maxLeverage: 'none', liquidationRatio: '0', enabled: '0' })).toMatchObject({
    quoteCoin: 'USDT',
    maxLeverage: 1,
    liquidationRatio: 1.1,
    enabled: false,
  })
  expect(normalizeAccount(null)).toMatchObject({ totalDebtUsd: 0, marginRatio: undefined, wallets: [] })
  // An empty ratio stays undefined and doesn't become 0.
  expect(normalizeAccount({ marginRatio: '' }).marginRatio).toBeUndefined()
  for (const answer of ['abc', 5, []]) expect(() => normalizeAccount(answer)).toThrow('Request failed')
  expect(normalizeOrder({ side: 'buy', oco_group_id: 0, price: null })).toMatchObject({
    side: 'BUY',
    ocoGroupId: '',
    price: 0,
    stopPrice: undefined,
  })
  // '5 USDT' is not a clean number and counts as 0, while '7' and '0.5' are read from text.
  expect(
    normalizeRepayment({ loan_id: '7', coinName: 'usdt', repay_amount: '5 USDT', interestPaid: '0.5' }),
  ).toMatchObject({ loanId: 7, coin: 'USDT', repayAmount: 0, interestPaid: 0.5, fullRepay: false })
  expect([' TRUE ', 1, '1', true].map(isFullRepay)).toEqual([true, true, true, true])
  expect(['yes', 0, null, false].some(isFullRepay)).toBe(false)
  // Floats would owe 0.7999999999999999.
  expect(loan({ principal: 0.7, interestAccrued: '0.1' }).owed).toBe('0.8')
})

test.each<[string, number | undefined, string, string]>([
  ['no debt', undefined, 'crossHealthy', '∞'],
  ['a ratio of 0', 0, 'crossHealthy', '∞'],
  ['below the limit', 1.05, 'liquidation', '1.05×'],
  ['at the limit', 1.1, 'marginCall', '1.10×'],
  ['warned', 1.3, 'caution', '1.30×'],
  ['safe', 2, 'crossHealthy', '2.00×'],
])('risk: %s', (_name, ratio, label, text) => {
  // The limits themselves belong to the milder level, as the comparisons are strict: 1.1 is a
  // margin call, 1.3 only caution. A missing pair brings the default limits.
  expect(marginRiskLevel(ratio, undefined).label).toMatch(new RegExp(`${label}$`))
  expect(ratioText(ratio)).toBe(text)
})

test('an account that has lost everything is not healthy', () => {
  // 0 / 50 is raised to the smallest positive number. A plain 0 would count as no debt, and read
  // healthy and ∞.
  const lost = ratioOf(normalizeAccount({ marginRatio: '0', totalDebtUsd: '50', totalEquityUsd: 0 }))
  expect([marginRiskLevel(lost, btc).tone, ratioText(lost)]).toEqual(['down', '0.00×'])
  const unsaid = ratioOf(normalizeAccount({ totalDebtUsd: 50, totalEquityUsd: 60 }))
  expect(ratioText(unsaid)).toBe('1.20×')
  expect(ratioOf(normalizeAccount({ marginRatio: 0 }))).toBeUndefined()
})

test('the marker stays on the bar, and a zone whose limits are swapped has no width', () => {
  // No ratio gives 100 - 1 = 99, and 7 is capped at the same place. 2.5 of 5 is 50 - 1 = 49, and
  // 0.01 would land at -0.8 but is held at 0.
  expect([undefined, 0, 7, 2.5, 0.01].map((ratio) => riskScale(ratio, btc).marker)).toEqual([
    99, 99, 99, 49, 0,
  ])
  // The zones end at 24, 20, 40 and 100, so the second would be -4 wide and is cut to 0.
  const strange = { ...btc, marginCallRatio: 1, liquidationRatio: 1.2 }
  expect(riskScale(2, strange).zones.map(({ width }) => Math.round(width))).toEqual([24, 0, 20, 60])
})

test('a coin other than dollars is a position while more or less of it is held than owed', () => {
  const rows = [
    { coin: 'USDT', balance: 5 },
    { balance: '0.5', borrowed: '0.5' },
    { balance: '0', borrowed: '0.2', pairSymbol: 'BTCUSDT' },
    { balance: '0.3', borrowed: '0.1' },
    // Waits in a limit order.
    { balance: '0', frozenBalance: 0.3, borrowed: '0.1' },
  ]
  expect(wallets(...rows.map((row) => ({ coin: 'BTC', ...row }))).map(isOpenPosition)).toEqual([
    false,
    false,
    true,
    true,
    true,
  ])
  // The second has nothing but what rounding left after a short was closed whole.
  const sums = [{ frozenBalance: 1 }, { balance: '0.000000004' }, { balance: -1, borrowed: 1e-8 }]
  expect(sums.map((row) => hasFunds(wallet(row)))).toEqual([true, false, true])
  const isolated = wallets(
    { coin: 'ETH', balance: 1, pairSymbol: 'ETHUSDT' },
    { coin: 'BTC', balance: 1, pairSymbol: 'BTCUSDT' },
    { coin: 'SOL', balance: 1 },
    { coin: 'ETH', balance: 1, pairSymbol: 'ethbtc' },
    { coin: 'BTC', balance: 2, pairSymbol: 'ethbtc' },
    { coin: 'DOT' },
  )
  // DOT has no balance and drops out. ETH and BTC appear twice because each isolated pair holds
  // its own.
  expect(positionsIn(isolated).map(({ coin }) => coin)).toEqual(['ETH', 'BTC', 'SOL', 'ETH', 'BTC'])
  // Both spellings of a pair fall under one upper-case name, and wallets without a pair come last.
  expect(sortedByPair(isolated).map(({ name }) => name)).toEqual(['BTCUSDT', 'ETHBTC', 'ETHUSDT', '—'])
})

test('the profit of a position, and the price at which its account is liquidated', () => {
  const account = normalizeAccount({ totalDebtUsd: 150, totalEquityUsd: 320 })
  const long = wallet({ balance: 2, avgEntryPrice: 100 })
  const at = (held: MarginWallet, shown = account) => positionMetrics(held, btcAt(110), shown, btc)
  // 165 = 100 of other coins + 2 × 32.5
  expect(at(long)).toMatchObject({ pnl: 20, pnlPct: expect.closeTo(10), isShort: false })
  // Liquidation comes at 1.1 × 150 = 165. The other coins are worth 320 - 2 × 110 = 100, which
  // leaves 65 for two coins.
  expect(at(long).liq).toBeCloseTo(32.5)
  expect(at(wallet({ balance: 2, avgEntryPrice: 100, unrealizedPnl: '19.5' })).pnl).toBe(19.5)
  // The exchange's 5 is not used for a short: the loss is 2 × (100 - 110) = -20.
  expect(at(wallet({ borrowed: 2, avgEntryPrice: 100, unrealizedPnl: 5 }))).toMatchObject({
    pnl: -20,
    qty: 2,
    liq: undefined,
    isShort: true,
  })
  // The other coins, worth 780, cover 1.1 × 10 = 11 even if this one falls to 0, so no price
  // liquidates the account.
  expect(at(long, normalizeAccount({ totalDebtUsd: 10, totalEquityUsd: 1000 })).liq).toBeUndefined()
  expect(positionMetrics(long, btcAt(NaN), account, btc)).toMatchObject({ cp: 0, pnl: 0, pnlPct: 0 })
})

test('a price that falls comes nearer to the liquidation, also before the account has been read again', () => {
  const rows = [{ coin: 'BTC', balance: 2, avgEntryPrice: 100, unrealizedPnl: 19.5 }]
  const account = normalizeAccount({ totalDebtUsd: 150, totalEquityUsd: 320, wallets: rows }, () => 110)
  const at = (price: number) => positionMetrics(account.wallets[0]!, btcAt(price), account, btc)
  // At 60 the equity read at 110 has to shrink by 2 × 50 to 220, which leaves the other coins at
  // 100. With the old 320 they would seem worth 200, more than the 165 needed, and the liquidation
  // price would vanish.
  expect([110, 60].map((price) => at(price).liq)).toEqual([expect.closeTo(32.5), expect.closeTo(32.5)])
  // The exchange's profit is carried on from the price it was read at: 19.5 + 2 × (60 - 110) =
  // -80.5.
  expect([110, 60].map((price) => at(price).pnl)).toEqual([19.5, -80.5])
})

test('loans of a coin stand together, in isolated accounts pair by pair', () => {
  const loans = [
    loan({ id: 1, coin: 'ETH', pairSymbol: 'ETHUSDT', principal: 1, interestRateHourly: 0.1 }),
    loan({
      id: 2,
      coin: 'eth',
      pairSymbol: 'ETHBTC',
      principal: 2,
      interestRateHourly: 0.2,
      status: 'ACTIVE',
    }),
    loan({ id: 3, coin: 'ETH', status: 'repaid' }),
  ]
  // 'eth' and 'ETH' share a key, the rate is the highest and not a sum, and the repaid loan is
  // left out.
  expect(groupActiveLoans(loans, 'cross')).toMatchObject([
    { key: 'ETH', count: 2, principal: 3, interestRateHourly: 0.2, rep: { id: 1 } },
  ])
  expect(groupActiveLoans(loans, 'isolated').map(({ key }) => key)).toEqual(['ETH::ETHUSDT', 'ETH::ETHBTC'])

  const ethbtc = { ...btc, baseCoin: 'ETH', quoteCoin: 'BTC' }
  const owed = (walletType: WalletType, pair: typeof btc, of = loans) =>
    owedLoans(of, 'ETH', walletType, pair).map(({ id }) => id)
  expect(owed('cross', ethbtc)).toEqual([1, 2])
  expect(owed('isolated', ethbtc)).toEqual([2])
  expect(owed('isolated', btc)).toEqual([])
  // A loan that names no pair is owed in whichever pair is selected.
  expect(owed('isolated', btc, [loan({ coin: 'ETH' })])).toEqual([7])
  const nameless = { baseCoin: '', quoteCoin: ' ' }
  expect(['sell', 'BUY'].map((side) => defaultBorrowCoinForSide(nameless, side))).toEqual(['BTC', 'USDT'])
})

test('a small rate is not written as 0', () => {
  // 0.00005 still rounds up to 0.0001 in four decimals. Just below it the result would be 0.0000,
  // so more decimals are written.
  expect([0.001, 0.00005, 0.000_049, 0.000_000_4].map(rateDigits)).toEqual([
    '0.0010',
    '0.0001',
    '0.000049',
    '0.0000004',
  ])
})

test('a loan is told together with what was paid back of it', () => {
  const paid = (createdAt: string, row: object = {}) =>
    normalizeRepayment({ loanId: 7, coin: 'USDT', principalPaid: 20, interestPaid: 1, createdAt, ...row })
  const repayments = [
    paid('2026-01-01'),
    paid('2026-01-03', { fullRepay: 1 }),
    paid('2026-01-02', { loanId: 8 }),
  ]
  // The loan doesn't say what was borrowed, so it is 60 still owed plus 2 × 20 paid back. Its own
  // status wins over the repayment marked as full.
  expect(summarizeLoanWithRepayments(loan({}), repayments, 7)).toMatchObject({
    status: 'active',
    originalPrincipal: 100,
    outstandingPrincipal: 60,
    interestPaid: 2,
    repayments: [{ createdAt: '2026-01-03' }, { createdAt: '2026-01-01' }],
  })
  // Without the loan, one full repayment is enough for 'repaid', and the newest gives the date.
  // The sum borrowed stays unknown.
  expect(summarizeLoanWithRepayments(undefined, repayments, 7)).toMatchObject({
    status: 'repaid',
    repaidAt: '2026-01-03',
    originalPrincipal: undefined,
    outstandingPrincipal: 0,
    walletType: 'cross',
  })
  expect(summarizeLoanWithRepayments(undefined, [], 7)).toBeUndefined()
  expect([repaysComplete(undefined, 2), repaysComplete(2, 2), repaysComplete(120, 100)]).toEqual([
    true,
    true,
    false,
  ])
})
