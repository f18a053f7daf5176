/*
 * Checks the rules behind the account screens by calling them directly with small hand-made user
 * records, without a screen or an exchange. Much turns on types: a flag may count as a number but
 * not as text, and fields are left out to see what the rules fall back on. Where cases run in a
 * loop, the input stands beside the result on both sides, so that a failure names the input that
 * caused it.
 */
import { accountAgeDays, fmtServerDate, parseServerTimeMs } from './accountTime'
import { maskPhone } from './contacts/contactRules'
import { kycState } from './kycState'
import { loginPasswordProblem } from './passwords/passwordRules'
import { kycCard, readProfile } from './profile/profileRules'
import { codeFields, codesAsked, missingCode, type GuardedAction } from './secondFactor'
import { securityChecks, securityScore } from './security/securityRules'

test('a time of the user record without a zone is the exchange’s own', () => {
  // 06:30 UTC on 5 March, as months count from 0. The dated texts below all mean this moment:
  // 14:30 without a zone is read at UTC+08:00, and 12:00 at +05:30 is 06:30 UTC too.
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
  // `toEqual` takes NaN as equal to NaN, which `===` would not.
  for (const [value, time] of cases) expect([value, parseServerTimeMs(value)]).toEqual([value, time])
  // Noon UTC is still 5 March in zones from UTC-12 to just under UTC+12, so the day holds on most
  // machines. The pattern on the next line leaves the hour and minutes open.
  expect(fmtServerDate('2024-03-05T12:00:00Z')).toBe('Mar 5, 2024')
  expect(fmtServerDate('2024-03-05T12:00:00Z', true)).toMatch(/^Mar 5, \d\d:\d\d [AP]M$/)
  expect(fmtServerDate('soon')).toBeUndefined()
})

test('an account is a day old from the first moment on', () => {
  // Counts back from now: 30 hours are 1.25 days and round down to 1, 48 hours make 2. With -5 the
  // account opens in the future, and the negative count is raised to 1.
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

// A row checks just the fields it names. `achievedLevel` goes before `kycLevel` unless it is
// empty: "2" with 3 gives level 2, "" with "3" gives level 3. An `auditStatus` of 1 makes level 1
// pending but no longer level 3. With `l3AuditStatus` 1, level 2 is pending and not verified, and
// `pendingKycLevel` overrides the pending level.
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
  // Each case holds the fields sent with an authenticator set up, then those without. `totpCode`
  // carries the authenticator's code and `code` the mailed one. Without an authenticator the first
  // two actions send no code at all; `allowlist` alone sends both when there is one.
  const cases: [GuardedAction, object, object][] = [
    ['loginPassword', { totpCode: '111111' }, {}],
    ['apiKey', { totpCode: '111111' }, {}],
    ['paymentPassword', { totpCode: '111111' }, { code: '222222' }],
    ['closeAccount', { totpCode: '111111' }, { code: '222222' }],
    ['allowlist', { totpCode: '111111', code: '222222' }, { code: '222222' }],
  ]
  for (const [action, on, off] of cases) {
    expect([action, codeFields(action, { googleState: 1 }, codes)]).toEqual([action, on])
    expect([action, codeFields(action, { googleState: 0 }, codes)]).toEqual([action, off])
  }
  // Only the number 1 stands for an authenticator: neither the text "1" does, nor a missing record.
  expect(codesAsked('closeAccount', { googleState: '1' })).toEqual(['email'])
  expect(codesAsked('closeAccount', null)).toEqual(['email'])
  // Two digits are not yet a code. The mailed one is complete, so the authenticator's is named.
  expect(missingCode('allowlist', { googleState: 1 }, { email: '222222', authenticator: '11' })).toBe(
    'authenticator',
  )
})

test('flags of the user record count only as the exchange sets them', () => {
  // Each flag here has the wrong type: "2" and "1" are texts, and `tradePassword` is true instead
  // of a text. So none of them counts. The record below has the same flags in the types that do.
  // The initial comes from the username here, from the email there, and is "U" without a record.
  const text = readProfile({
    username: 'anna',
    realNameStatus: '2',
    tradePassword: true,
    googleState: '1',
  })
  expect(text).toMatchObject({ initial: 'A', email: '', uid: '', vipLevel: '0', ageDays: undefined })
  expect(text).toMatchObject({ tradePin: false, twoFactor: false, badge: { tone: 'plain' } })
  const set = readProfile({
    email: 'zoe@x.org',
    id: 7,
    realNameStatus: 2,
    tradePassword: 'set',
    googleState: 1,
  })
  expect(set).toMatchObject({ initial: 'Z', email: 'zo***@x.org', uid: '7', tradePin: true, twoFactor: true })
  expect(set.badge.label).toBe('account.profile.verified')
  expect(readProfile(null).initial).toBe('U')
})

// A check under way decides the title before the level does: level 2 alone is "verified", with a
// pending level 3 it is "pending". Only level 3 is done.
test.each([
  [{}, 'kycNotStarted', 'kycStart', false],
  [{ achievedLevel: 2 }, 'kycVerifiedLevel', 'kycUpgrade', false],
  [{ achievedLevel: 2, l3AuditStatus: 1, pendingKycLevel: 3 }, 'kycPendingLevel', 'kycStart', false],
  [{ achievedLevel: 3 }, 'kycVerifiedLevel', 'kycComplete', true],
])('the verification card of %j', (user, title, button, done) =>
  expect(kycCard(kycState(user))).toMatchObject({
    title: { key: `account.profile.${title}` },
    button: `account.profile.${button}`,
    done,
  }),
)

test('the security score counts what is known to hold', () => {
  // The percentages fit six equal checks: 1 of 6 gives 17, 4 give 67, 5 give 83. An empty record
  // already has one. An anti-phishing code that is a number doesn't count, and neither does a
  // payment PIN while `pin` is undefined.
  const score = (user: Parameters<typeof securityChecks>[0], pin?: boolean) =>
    securityScore(securityChecks(user, pin)).percent
  const all = { email: 'a@b.c', mobilePhone: '+1555', googleState: 1, antiPhishingCode: 'moon' }
  expect([
    score({}),
    score({ ...all, antiPhishingCode: 1234 as never }),
    score(all),
    score(all, true),
  ]).toEqual([17, 67, 83, 100])
})

// The rows follow the order of the checks. "new" and "now" are too short as well, yet the mismatch
// is told first. "short" has 5 characters and fails, "longer" has 6 and passes, which leaves the
// missing code.
test.each([
  ['', 'longer', 'longer', 'passwordAllRequired'],
  ['old', 'new', 'now', 'passwordsNoMatch'],
  ['old', 'short', 'short', 'passwordMinLength'],
  ['old', 'longer', 'longer', 'enter2fa'],
])('a log-in password from "%s" to "%s", again "%s": %s', (current, next, again, problem) =>
  expect(loginPasswordProblem({ current, next, again }, 'authenticator')).toBe(problem),
)

test('four digits of a phone number are hidden, unless it is short', () => {
  // The first three digits stay, not counting a plus sign, and the next four are hidden: 5550 in
  // the first number, 5112 in the second. Eight digits are shown whole.
  expect(['4155550123', '+4915112345678', '12345678'].map(maskPhone)).toEqual([
    '415****123',
    '+491****345678',
    '12345678',
  ])
})
