import { ApiError } from '#/core/api/client'
import {
  accountOf,
  bankcardRefusal,
  coolingUntil,
  maskNumber,
  missingField,
  readBankcardDetail,
  refusalRetryAfter,
  refusalUsableFrom,
  savedForm,
  trimmedForm,
  typedInto,
} from './bankcardRules'

test('an account counts only when the exchange says so, and cools down only until its time', () => {
  const bankcard = { bankName: 'Harbour' }
  const account = (answer: unknown) => accountOf(readBankcardDetail(answer))
  expect([account({ hasset: '1', bankcard }), account({ hasset: 1, bankcard }), account(null)]).toEqual([
    bankcard,
    undefined,
    undefined,
  ])

  const end = (payoutUsableFrom: unknown, payoutCooling?: unknown) =>
    coolingUntil({ payoutUsableFrom, payoutCooling }, 1000)
  expect([end(2000), end(2000, true), end(2000, null)]).toEqual([2000, 2000, 2000])
  expect([end(2000, false), end(1000), end(0), end(-5), end('2000'), coolingUntil(undefined, 0)]).toEqual(
    Array(6).fill(undefined),
  )
})

test('why an account is refused', () => {
  const refusal = (data?: unknown) => new ApiError('No', 400, undefined, data)
  const kind = (data?: unknown) => bankcardRefusal(refusal(data))
  expect([
    kind({ reasonCode: 'NAME_MISMATCH', addSecurityFactor: true }),
    kind({ reasonCode: 'NEW_REASON', addSecurityFactor: true, stepUpRequired: true }),
    kind({ stepUpRequired: 1 }),
    kind({ reasonCode: 'step_up_locked' }),
    kind({ reasonCode: 'toString' }),
    kind(),
    bankcardRefusal('No'),
  ]).toEqual(['nameMismatch', 'addSecurityFactor', 'stepUpRequired', ...Array(4).fill(undefined)])
  expect(refusalRetryAfter(refusal({ retryAfter: 5 }))).toBe(5)
  expect(refusalRetryAfter(refusal({ retryAfter: '5' }))).toBeUndefined()
  expect(refusalUsableFrom(refusal({ usableFrom: 0 }))).toBeUndefined()
})

test('what is typed, missing, sent and shown', () => {
  expect([
    typedInto('swift', 'harb gb2l abcde'),
    typedInto('iban', 'gb29 x'),
    typedInto('bankName', 'ab'),
  ]).toEqual(['HARBGB2LABC', 'GB29 X', 'ab'])
  const form = { ...savedForm({ realName: ' Ann ', bankAccount: '١٢٣٤٥٦٧٨' }), bankName: ' ' }
  expect(missingField(form)).toBe('account.bankCards.bankNameRequired')
  expect(Object.entries(trimmedForm(form))).toEqual([
    ['realName', 'Ann'],
    ['bankName', ''],
    ['bankAccount', '12345678'],
    ['address', ''],
    ['swift', ''],
    ['iban', ''],
    ['routingNumber', ''],
    ['country', ''],
  ])
  expect([maskNumber('123456789012'), maskNumber('123'), maskNumber('')]).toEqual(['••••••••9012', '123', ''])
})
