import { accountAgeDays, fmtServerDate, parseServerTimeMs } from './accountTime'
import { kycState } from './kycState'
import { codeFields, codesAsked, missingCode, type GuardedAction } from './secondFactor'

test('a time of the user record without a zone is the exchange’s own', () => {
  const half = Date.UTC(2024, 2, 5, 6, 30)
  const cases: [unknown, number][] = [
    ['2024-03-05 14:30:00', half],
    ['2024-03-05T14:30:00', half],
    ['2024-03-05T06:30:00Z', half],
    ['2024-03-05T12:00:00+0530', half],
    [` ${half} `, half],
    [half, half],
    ['', NaN],
    ['   ', NaN],
    [null, NaN],
    [undefined, NaN],
    ['soon', NaN],
  ]
  for (const [value, time] of cases) expect([value, parseServerTimeMs(value)]).toEqual([value, time])
  expect(fmtServerDate('2024-03-05T12:00:00Z')).toBe('Mar 5, 2024')
  expect(fmtServerDate('2024-03-05T12:00:00Z', true)).toMatch(/^Mar 5, \d\d:\d\d [AP]M$/)
  expect(fmtServerDate('soon')).toBeUndefined()
})

test('an account is a day old from the first moment on', () => {
  const age = (hours: number) => accountAgeDays({ registrationTime: Date.now() - hours * 3_600_000 })
  expect([age(-5), age(1), age(30), age(48), accountAgeDays({}), accountAgeDays(null)]).toEqual([
    1,
    1,
    1,
    2,
    undefined,
    undefined,
  ])
})

test.each([
  [null, { level: 0, pending: false, verified: false, full: false, pendingLevel: 1 }],
  [
    { achievedLevel: '2', kycLevel: 3 },
    { level: 2, verified: true, full: false },
  ],
  [
    { achievedLevel: '', kycLevel: '3' },
    { level: 3, verified: true, full: true },
  ],
  [
    { achievedLevel: 3, auditStatus: 1 },
    { pending: false, verified: true },
  ],
  [
    { achievedLevel: 1, auditStatus: '1' },
    { pending: true, pendingLevel: 1 },
  ],
  [
    { achievedLevel: 2, l3AuditStatus: 1 },
    { pending: true, verified: false, pendingLevel: 2 },
  ],
  [{ achievedLevel: 2, l3AuditStatus: 1, pendingKycLevel: '3' }, { pendingLevel: 3 }],
  [{ auditStatus: 'in review' }, { pending: false }],
])('identity of %j', (user, state) => expect(kycState(user)).toMatchObject(state))

test('who is asked for which code, and under which name it travels', () => {
  const codes = { authenticator: '111111', email: '222222' }
  const cases: [GuardedAction, object, object][] = [
    ['loginPassword', { totpCode: '111111' }, {}],
    ['apiKey', { totpCode: '111111' }, {}],
    ['paymentPassword', { totpCode: '111111' }, { code: '222222' }],
    ['closeAccount', { totpCode: '111111' }, { code: '222222' }],
    ['allowlist', { totpCode: '111111', code: '222222' }, { code: '222222' }],
    ['removeTwoFactor', { code: '111111' }, { code: '111111' }],
  ]
  for (const [action, on, off] of cases) {
    expect([action, codeFields(action, { googleState: 1 }, codes)]).toEqual([action, on])
    expect([action, codeFields(action, { googleState: 0 }, codes)]).toEqual([action, off])
  }
  // Only the number counts: a text, or no record yet, is no authenticator.
  expect(codesAsked('closeAccount', { googleState: '1' as never })).toEqual(['email'])
  expect(codesAsked('closeAccount', null)).toEqual(['email'])
  expect(missingCode('allowlist', { googleState: 1 }, { email: '222222', authenticator: '11' })).toBe(
    'authenticator',
  )
})
