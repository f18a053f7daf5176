/*
 * Pins down how spellings of a payment type fold into one code and label, and when a mapped
 * payment method counts as usable.
 */
import { mapMethod } from './paymentMethods'
import { canonPaymentType, marketPayLabel } from './paymentTypes'

// A run of blanks and hyphens becomes one underscore, so "Bank - Transfer" gives BANK_TRANSFER. A
// leading no-break space lies outside the trimmed range and stays.
test.each([
  ['Bank Transfer', 'BANK_TRANSFER', 'Bank Transfer'],
  [' \u0000bank-transfer\n', 'BANK_TRANSFER', 'Bank Transfer'],
  ['Bank - Transfer', 'BANK_TRANSFER', 'Bank Transfer'],
  ['bank', 'BANK_TRANSFER', 'Bank Transfer'],
  ['Cash App', 'CASH_APP', 'Cash App'],
  ['wechat', 'WECHAT', 'WeChat Pay'],
  ['MOBILE_MONEY', 'MOBILE_MONEY', 'Mobile Money'],
  ['\u00a0Wise', '\u00a0WISE', '\u00a0Wise'],
  [5, '5', '5'],
  [undefined, '', 'Payment'],
])('%j is the type %s and reads %s', (type, code, label) => {
  expect(canonPaymentType(type)).toBe(code)
  expect(marketPayLabel(type)).toBe(label)
})

// An empty row is usable: a missing status is read as 1, and a missing adminStatus is no refusal.
test.each([
  [{}, true],
  [{ adminStatus: 'PENDING', status: 1 }, true],
  [{ adminStatus: 'approved', status: '1' }, true],
  [{ adminStatus: 'rejected' }, false],
  [{ adminStatus: 'BLOCKED' }, false],
  [{ adminStatus: 'APPROVED', status: 0 }, false],
])('the method %j can be used: %s', (row, usable) => {
  expect(mapMethod(row).usable).toBe(usable)
})
