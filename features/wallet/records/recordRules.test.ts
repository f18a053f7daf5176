/*
 * Checks the status label that a raw record ends up with, for deposits and withdrawals.
 */
import { mapRecordRow } from './recordRules'

test('records say how far a deposit or a withdrawal has come', () => {
  const deposit = (record: object) => mapRecordRow({ ...record }, 0, 'deposit').status.label
  expect(deposit({ status: 'pending', confirmation_state: 'FINALIZED' })).toBe('Credited')
  expect(deposit({ status: 'CONFIRMING', confirmations: 3, required_confirmations: '12' })).toBe('3/12')
  // Without a required count there is nothing to count towards, so the word stays.
  expect(deposit({ status: 'confirming' })).toBe('Confirming')
  const withdrawal = (status?: unknown) => mapRecordRow({ status }, 0, 'withdraw').status.label
  // A code sent as text counts like a number, and a missing one reads as pending.
  expect(['5', 4, 7, undefined, -3, 1.5].map(withdrawal)).toEqual([
    'Under review',
    'Broadcasting',
    'Unknown',
    'Pending',
    'Failed',
    'Unknown',
  ])
})
