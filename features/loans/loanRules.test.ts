/*
 * Checks the pure rules of the loans: the borrow form, repayment, health, the history figures and
 * the paging. Most records are built with the real readers from raw rows that mix text and
 * numbers, so reading and rule are tested together. Nothing is requested or drawn.
 */
import Big from 'big.js'
import { writeDay } from '#/core/format/time'
import { nextPage } from '#/core/lists/nextPage'
import { checkLoan, liquidationText, readQuote } from './borrow/borrowRules'
import {
  displayAccruedInterest,
  displayLoanAmount,
  displayTotalDebt,
  eventFigures,
  eventLabel,
  mapEvent,
  readHistoryPage,
} from './history/historyRules'
import { liquidationPrice, mapOrder, readLoanConfig } from './loanRecords'
import { healthOf, isFullRepay, loanDisplayRef, mostToRepay } from './my-loans/myLoanRules'

/**
 * The term of 90.9 days is cut to 90, which is why 91 fails below.
 */
const config = readLoanConfig({
  id: '1',
  coinName: 'BTC',
  liquidationLtv: '0.5',
  maxLoanTermDays: '90.9',
})
/**
 * Typed text may hold grouping commas, and 30.9 days count as 30.
 */
const entries = { collateral: '2', borrow: '1,234.56', term: '30.9' }

test('a loan is what was typed, within the quote and the term', () => {
  // 1234.567 is rounded down to 1234.56, so the borrowed sum in `entries` is exactly the maximum
  // and must pass.
  const quote = readQuote({ maxBorrow: '1234.567', price: 1763.6 })!
  expect(quote.max.toFixed()).toBe('1234.56')
  expect(readQuote({ maxBorrow: 0, price: 5 })).toBeNull()
  expect(readQuote(null)).toBeNull()

  const loan = { coin: 'BTC', collateral: new Big(2), borrow: new Big('1234.56'), days: 30 }
  expect(checkLoan(config, entries, quote.max)).toEqual({ loan })
  // Each case spoils one entry and leaves the others valid, so the problem can come only from that
  // entry. 1234.57 is one cent above the maximum.
  const problems = [
    { ...entries, collateral: '0' },
    { ...entries, collateral: '2 BTC' },
    { ...entries, borrow: '' },
    { ...entries, borrow: '1234.57' },
    { ...entries, term: '91' },
    { ...entries, term: '0' },
    { ...entries, term: 'a' },
    { ...entries, term: '1,5' },
  ].map((typed) => checkLoan(config, typed, quote.max))
  expect(problems).toEqual(
    ['collateral', 'collateral', 'borrow', 'overMax', 'term', 'term', 'term', 'term'].map((problem) => ({
      problem,
    })),
  )
  // Without a quote or a longest term the exchange decides.
  const free = { ...config, maxLoanTermDays: 0 }
  expect(checkLoan(free, { ...entries, borrow: '9999999', term: '400' }, undefined)).toHaveProperty('loan')
  // 100 / (2 × 0.5) is 100, and 100 / (4,000,000 × 0.5) is 0.00005: a tiny price must keep its
  // digits.
  expect([2, 4e6].map((held) => liquidationText(config, new Big(held), new Big(100)))).toEqual([
    '100.00',
    '0.000050000',
  ])
  // Without collateral or without a liquidation level the division is skipped and the price is 0.
  expect([liquidationPrice(500, 0, 0.5), liquidationPrice(500, 2, 0)]).toEqual([0, 0])
})

test.each([
  // debt, available, MAX, and whether what is typed pays back everything
  [100.567, 500, '100.56', '100.56', true],
  [100.567, 500, '100.56', '100.55', false],
  [1.15, 500, '1.15', '1.15', true],
  [1.15, 500, '1.15', '1.14', false],
  [100, 40, '40.00', '40', false],
  [0, 40, '0.00', '1', false],
])('a debt of %d with %d at hand: MAX is %s', (debt, available, max, typed, isFull) => {
  expect(mostToRepay(debt, new Big(available))).toBe(max)
  expect(isFullRepay(new Big(typed), debt)).toBe(isFull)
})

// Added as floating-point numbers, 0.7 and 0.1 give 0.7999999999999999.
test('a debt is the exact sum of its parts', () =>
  expect(mapOrder({ loanAmount: '0.7', accruedInterest: 0.1 }).debt).toBe(0.8))

test('the health pill warns from the margin call level on, and a loan shows its public id', () => {
  const health = (currentLtv: number, levels = {}) => healthOf(mapOrder({ currentLtv, ...levels })).tone
  // These loans name no levels of their own; the next check does, and there 0.75 is still below
  // its margin call level.
  expect([0, 0.7499, 0.75, 0.85].map((level) => health(level))).toEqual(['up', 'up', 'gold', 'down'])
  expect(health(0.75, { marginCallLtv: '0.8', liquidationLtv: 0.9 })).toBe('up')
  // A public id of blanks counts as none, so the plain id is shown.
  expect(loanDisplayRef(mapOrder({ id: '7', publicId: '  ' }))).toBe('7')
  expect(loanDisplayRef(mapOrder({ id: 7, public_id: 'CL7' }))).toBe('CL7')
})

test('closed loans show what they came to', () => {
  const repaid = mapOrder({ status: 2, loanAmount: 0, originalLoanAmount: '1000', accruedInterest: 12.5 })
  expect([displayLoanAmount(repaid), displayTotalDebt(repaid)]).toEqual([1000, 1012.5])
  // The status comes as text and must still count as liquidated. There is no original loan amount,
  // so the total is 300 + 2, although the interest shown is the original 9.
  const older = mapOrder({ status: '4', loanAmount: '300', accruedInterest: 2, originalAccruedInterest: 9 })
  expect([displayLoanAmount(older), displayAccruedInterest(older), displayTotalDebt(older)]).toEqual([
    300, 9, 302,
  ])
  // Status 9 is not a closed one, so the original 1000 is ignored and the current debt stands.
  const unknown = mapOrder({ status: 9, loanAmount: 50, originalLoanAmount: 1000, currentDebt: '51.5' })
  expect([displayLoanAmount(unknown), displayTotalDebt(unknown)]).toEqual([50, 51.5])
})

test('reads on while the exchange counts more loans than have come', () => {
  const page = (length: number, total?: unknown) =>
    readHistoryPage({ records: Array.from({ length }, () => ({ status: 1 })), total })
  // 20 of 45 loans have come, so page 2 follows; without a total, or with a bare list, nothing
  // does.
  expect(nextPage([page(20, '45')], 20)).toBe(2)
  expect(nextPage([page(20)], 20)).toBeUndefined()
  expect(nextPage([readHistoryPage([{ id: 1 }])], 20)).toBeUndefined()
})

test('tells what happened to a loan', () => {
  const figures = (row: object) =>
    eventFigures(mapEvent({ collateralCoin: 'BTC', ...row })).map(({ text }) => text)
  // The row names neither a USDT sum nor a price, so those figures are absent.
  expect(figures({ collateralAmount: '-0.5', ltvAfter: 0.5 })).toEqual(['-0.5 BTC', 'LTV 0.0% → 50.0%'])
  expect(figures({ collateralAmount: 0.5, usdtAmount: 20, priceAtEvent: '64000' })).toEqual([
    '+0.5 BTC',
    '20 USDT',
    '@ $64,000',
  ])
  expect([eventLabel('SETTLED_MATURITY'), eventLabel('A_B_C')]).toEqual(['Settled at maturity', 'A B C'])
  // The last of these has the shape of a date, but there is no month 13.
  expect(['', 'loan 5', '2026-13-45'].map(writeDay)).toEqual(['--', '--', '--'])
  // A time late in the evening must not move the day.
  expect(['2026-01-15', '2026-01-15 23:59:00'].map(writeDay)).toEqual(['1/15/26', '1/15/26'])
})
