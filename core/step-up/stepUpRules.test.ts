/*
 * Checks the pure rules for mailed and authenticator codes on plain values, without a form or a
 * request. An operation's fields become the text its code is bound to, a refusal names the next
 * step, and that step and `googleState` decide whether the button opens.
 */
import { ApiError } from '#/core/api/client'
import {
  otpBindFields,
  otpBindingKey,
  stepUpKind,
  stepUpParams,
  stepUpReady,
  withdrawCodesReady,
} from './stepUpRules'

test('a code is bound to every field that is there, in one order', () => {
  expect(
    otpBindingKey({ purpose: 'withdraw', coin: 'BTC', networkId: 3, address: 'bc1q', amount: '0.5' }),
  ).toBe('address=bc1q&amount=0.5&coin=BTC&networkId=3&purpose=withdraw')
  // Blank fields drop out, but zero counts as a value. The amount keeps its blanks: `trim` only
  // decides whether a field is there.
  expect(otpBindFields({ purpose: 'giftcard_release', cardId: 0, coin: '  ', amount: ' 5 ' })).toEqual({
    purpose: 'giftcard_release',
    cardId: '0',
    amount: ' 5 ',
  })
  expect(otpBindFields(undefined)).toEqual({})
  expect(otpBindFields({ purpose: 'other' } as never)).toEqual({})
  expect(otpBindingKey(undefined)).toBe('')
})

test('which refusals ask for more, and what for', () => {
  const kind = (data: unknown, code = 400) => stepUpKind(new ApiError('No', code, undefined, data))
  // What has to be set up wins over `emailOtpRequired`. The last four give no step: the flag must
  // be `true` itself, and the error's code 400.
  expect([
    kind({ emailMissing: true, emailOtpRequired: true }),
    kind({ emailRequired: true }),
    kind({ require2faForWithdraw: true, emailOtpRequired: true }),
    kind({ emailOtpRequired: true }),
    kind({ emailOtpRequired: 'true' }),
    kind({ emailOtpRequired: true }, 429),
    kind(null),
    stepUpKind(new Error('No')),
  ]).toEqual(['emailMissing', 'emailMissing', 'require2fa', 'emailOtp', ...Array(4).fill(undefined)])
})

test('codes open the button only when all that were asked for are whole', () => {
  const ready = (step: Parameters<typeof stepUpReady>[0]['step'], googleState: number, ...codes: string[]) =>
    stepUpReady({ step, googleState, emailCode: codes[0] ?? '', totpCode: codes[1] ?? '' })
  expect([ready(undefined, 0), ready(undefined, 1, '', '123456'), ready('emailOtp', 0, '123456')]).toEqual([
    true,
    true,
    true,
  ])
  // While something has to be set up, even two whole codes don't open it.
  expect([
    ready(undefined, 1),
    ready('emailOtp', 0, '12345'),
    ready('emailOtp', 1, '123456', '12345'),
    ready('emailMissing', 0, '123456'),
    ready('require2fa', 1, '123456', '123456'),
  ]).toEqual(Array(5).fill(false))
  const codes = { emailOtpStep: true, twoFaEnabled: true, totpCode: '123456' }
  expect(withdrawCodesReady({ ...codes, emailCode: '' })).toBe(false)
  expect(withdrawCodesReady({ ...codes, emailCode: '000000' })).toBe(true)
  // `googleState` 0 drops the authenticator code. Length doesn't matter here, so '1' and '2' go
  // along.
  expect(stepUpParams('', '123456', 0)).toEqual({})
  expect(stepUpParams('1', '2', 1)).toEqual({ emailCode: '1', totpCode: '2' })
})
