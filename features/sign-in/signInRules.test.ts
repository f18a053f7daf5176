/*
 * Checks the rules behind the sign-in forms without rendering anything. A table feeds answers of
 * the exchange to `readLogin` and compares each outcome as one short text; the second test takes
 * passwords through the rules, the strength scale and the reset checks.
 */
import {
  isNewPasswordReady,
  newPasswordProblem,
  PASSWORD_RULES,
  passwordStrength,
  readLogin,
} from './signInRules'

// Only a real `true` asks for the second step: with the text 'true', the token in the same answer
// counts.
test.each([
  ['token under its first name', { code: 0, data: { Authorization: ' abc ', token: 'x' } }, 'signedIn:abc'],
  ['token under its second name', { code: 200, data: { Authorization: null, token: 'abc' } }, 'signedIn:abc'],
  ['success without a token', { code: 0, data: null }, 'refused:'],
  ['success in words', { code: 0, data: 'Welcome' }, 'refused:'],
  ['two steps', { code: 0, data: { require2FA: true } }, 'authenticatorWanted'],
  ['two steps said as text', { code: 0, data: { require2FA: 'true', token: 'abc' } }, 'signedIn:abc'],
  ['code missing, said in words', { code: 423, message: 'Google code needed' }, 'authenticatorWanted'],
  ['locked', { code: 423, message: 'Too many tries' }, 'locked'],
  ['wrong password', { code: 500, message: 'Incorrect password' }, 'refused:Incorrect password'],
  ['refused without a reason', { code: 500, message: null }, 'refused:'],
  // From here on, the authenticator's code had been asked for before.
  ['wrong code', { code: 500, message: 'Wrong 2FA code' }, 'refused:Wrong 2FA code', true],
  ['locked on the way', { code: 423, message: '2FA tries used up' }, 'locked', true],
  ['done', { code: 0, data: { require2FA: true, token: 'abc' } }, 'signedIn:abc', true],
])('log-in answer: %s', (_name, answer, expected, codeAsked = false) => {
  // A row names only what matters to it. Its `message: null` still wins over the empty default,
  // because it is spread later.
  const outcome = readLogin({ message: '', data: null, ...answer } as never, codeAsked)
  // Joins the outcome's values in order, so a refusal without a reason becomes "refused:" and a
  // lock just "locked".
  expect(Object.values(outcome).join(':')).toBe(expected)
})

test('passwords', () => {
  const kept = (password: string) =>
    PASSWORD_RULES.filter(({ holds }) => holds(password)).map(({ key }) => key)
  expect(kept('Abcdef1')).toEqual(['num', 'upper'])
  expect(kept('abcdefg1')).toEqual(['len', 'num'])
  expect(kept('Ä')).toEqual([])

  // "ABCDEFGH" scores only for its length, while "Abcdef1!" has eight characters, both cases, a
  // digit and a sign, hence 4.
  const strengths = { '': 0, abcdef: 1, ABCDEFGH: 1, abcdefg1: 2, Abcdefg1: 3, 'Abcdef1!': 4 }
  for (const [password, strength] of Object.entries(strengths))
    expect(passwordStrength(password)).toBe(strength)

  expect(newPasswordProblem('abcde', '')).toBe('passwordMinLength')
  expect(newPasswordProblem('abcdef', '')).toBeUndefined()
  expect(newPasswordProblem('abcdef', 'abcdef')).toBeUndefined()
  expect(newPasswordProblem('abcdef', 'abcdeg')).toBe('passwordsDontMatch')
  expect(isNewPasswordReady('abcdef', 'abcdef')).toBe(true)
  expect(isNewPasswordReady('abcdef', 'abcdeg')).toBe(false)
  // The two are equal, but five characters are one too few.
  expect(isNewPasswordReady('abcde', 'abcde')).toBe(false)
})
