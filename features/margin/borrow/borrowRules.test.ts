/*
 * Pins down which amounts may be borrowed and repaid, above all that a debt rounded to 8 decimals
 * is still accepted as a repayment.
 */
import { normalizeAccount, normalizeLoan } from '#/features/margin/rules/records'
import { checkBorrow, checkRepay, mostToRepay, owedText } from './borrowRules'

/**
 * Puts an accepted amount and a reason for refusal into one string, so that a list of inputs can
 * be compared in one go.
 */
const outcome = (check: ReturnType<typeof checkRepay>) =>
  check.kind === 'ready' ? check.amount.toFixed() : check.problem

test('a debt can be paid back with what MAX fills in, however it is rounded', () => {
  for (const [principal, interestAccrued] of [
    [0.7, 0.1],
    ['0.123456789', '0.0000000061'],
    ['12345678901.12345678', '0.00000001'],
  ]) {
    // The second pair owes 0.1234567951. Rounded to 8 decimals that is 0.12345680, which lies
    // 0.0000000049 above the debt and within the tolerance of 0.00000001.
    const loan = normalizeLoan({ principal, interestAccrued })
    expect(checkRepay(owedText(loan), loan).kind).toBe('ready')
  }
  const loan = normalizeLoan({ principal: 0.7, interestAccrued: 0.1 })
  expect(owedText(loan)).toBe('0.80000000')
  expect(['0.81', '0', '0,8', '0.800000011'].map((typed) => outcome(checkRepay(typed, loan)))).toEqual([
    'aboveOwed',
    'amount',
    'amount',
    'aboveOwed',
  ])
})

test('whoever lacks the interest can pay back what is there', () => {
  const loan = normalizeLoan({
    coin: 'ETH',
    principal: 0.1,
    interestAccrued: '0.00000054',
    pairSymbol: 'ETHBTC',
  })
  // A balance of 0 yields the full debt, not 0. In the last case the ETHUSDT wallet is left out,
  // so 0.05 remains.
  const most = (...wallets: object[]) =>
    mostToRepay(loan, normalizeAccount({ wallets: wallets.map((row) => ({ coin: 'ETH', ...row })) }).wallets)
  expect(most({ balance: '0.1', frozenBalance: 1 })).toBe('0.1')
  expect(most({ balance: 0.2 })).toBe('0.10000054')
  expect(most({ balance: 0 })).toBe('0.10000054')
  expect(most({ balance: 0.01, pairSymbol: 'ETHUSDT' }, { balance: 0.05, pairSymbol: 'ethbtc' })).toBe('0.05')
})

test('a limit that nobody knows keeps nobody from borrowing', () => {
  expect(['100', '100.1'].map((typed) => outcome(checkBorrow(typed, '100')))).toEqual(['100', 'aboveMost'])
  expect([undefined, '0'].map((most) => outcome(checkBorrow('1,000', most)))).toEqual(['1000', '1000'])
})
