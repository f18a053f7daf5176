import { asRecord, readText } from '#/core/answers/readAnswer'
import { isSuccess, type ApiEnvelope } from '#/core/api/client'

/** The session token, which answers hold under one of two names. */
export function readToken(data: unknown): string | undefined {
  const { Authorization, token } = asRecord(data)
  return readText(Authorization ?? token).trim() || undefined
}

export type LoginOutcome =
  | { kind: 'signedIn'; token: string }
  | { kind: 'authenticatorWanted' }
  | { kind: 'locked' }
  /** An empty message means that the exchange gave no reason. */
  | { kind: 'refused'; message: string }

/** `codeAsked`: the authenticator's code was already asked for, so asking again would go round in circles. */
export function readLogin(answer: ApiEnvelope, codeAsked: boolean): LoginOutcome {
  const { code, message, data } = answer
  if (!isSuccess(answer)) {
    const reason = message ?? ''
    // Some refusals only say in words that the code is missing.
    if (!codeAsked && /totp|2fa|google/i.test(reason)) return { kind: 'authenticatorWanted' }
    return code === 423 ? { kind: 'locked' } : { kind: 'refused', message: reason }
  }
  const wanted = asRecord(data).require2FA === true
  if (wanted && !codeAsked) return { kind: 'authenticatorWanted' }
  const token = readToken(data)
  return token ? { kind: 'signedIn', token } : { kind: 'refused', message: '' }
}

/** What a new account's password must have, in the order shown. */
export const PASSWORD_RULES = [
  { key: 'len', label: 'auth.register.ruleLength', holds: (password: string) => password.length >= 8 },
  { key: 'num', label: 'auth.register.ruleNumber', holds: (password: string) => /[0-9]/.test(password) },
  { key: 'upper', label: 'auth.register.ruleUppercase', holds: (password: string) => /[A-Z]/.test(password) },
] as const

const strengthTests = [
  (password: string) => password.length >= 8,
  (password: string) => /[a-z]/.test(password) && /[A-Z]/.test(password),
  (password: string) => /[0-9]/.test(password),
  (password: string) => /[^a-zA-Z0-9]/.test(password),
]
/** From 1, weak, to 4, strong; 0 while nothing is typed. */
export function passwordStrength(password: string): number {
  return password ? Math.max(1, strengthTests.filter((holds) => holds(password)).length) : 0
}

const MIN_RESET_LENGTH = 6
export type PasswordProblem = 'passwordMinLength' | 'passwordsDontMatch'

/** Why a new password can't be taken. An empty field is no problem yet. */
export function newPasswordProblem(password: string, confirmation: string): PasswordProblem | undefined {
  if (password && password.length < MIN_RESET_LENGTH) return 'passwordMinLength'
  return confirmation && confirmation !== password ? 'passwordsDontMatch' : undefined
}
export const isNewPasswordReady = (password: string, confirmation: string): boolean =>
  password.length >= MIN_RESET_LENGTH && password === confirmation
