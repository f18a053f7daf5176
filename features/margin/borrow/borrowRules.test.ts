import { normalizeLoan } from '#/features/margin/rules/records'
import { checkBorrow, checkRepay, owedText } from './borrowRules'

const outcome = (check: ReturnType<typeof checkRepay>) =>
  check.kind === 'ready' ? check.amount.toFixed() : check.problem

test('a debt can be paid back with what MAX fills in, however it is rounded', () => {
  for (const [principal, interestAccrued] of [
    [0.7, 0.1],
    ['0.123456789', '0.0000000061'],
    ['12345678901.12345678', '0.00000001'],
  ]) {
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

test('a limit that nobody knows keeps nobody from borrowing', () => {
  expect(['100', '100.1'].map((typed) => outcome(checkBorrow(typed, '100')))).toEqual(['100', 'aboveMost'])
  expect([undefined, '0'].map((most) => outcome(checkBorrow('1,000', most)))).toEqual(['1000', '1000'])
})
