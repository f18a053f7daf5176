import { isWholeCode } from '#/core/inputs/codes'
import { hasTwoFactor, type UserInfo } from '#/core/session/session'

/** A code from the authenticator app, or one that the exchange mails. */
export type CodeSource = 'authenticator' | 'email'
export type Codes = Record<CodeSource, string>
interface Ask {
  source: CodeSource
  /** The request's field for the code. */
  field: 'totpCode' | 'code'
}

const authenticator: Ask = { source: 'authenticator', field: 'totpCode' }
const email: Ask = { source: 'email', field: 'code' }

/** Which codes an action asks for: `on` with two-factor authentication, `off` without. */
const asks = {
  loginPassword: { on: [authenticator], off: [] },
  /** A changed key needs a code only when it may now do more, or be used from elsewhere. */
  apiKey: { on: [authenticator], off: [] },
  paymentPassword: { on: [authenticator], off: [email] },
  closeAccount: { on: [authenticator], off: [email] },
  allowlist: { on: [email, authenticator], off: [email] },
} satisfies Record<string, Record<'on' | 'off', Ask[]>>
export type GuardedAction = keyof typeof asks

const asksFor = (action: GuardedAction, user: UserInfo | null | undefined): readonly Ask[] =>
  asks[action][hasTwoFactor(user) ? 'on' : 'off']

/** The kinds of code that the user has to type, in the order of their fields. */
export const codesAsked = (action: GuardedAction, user: UserInfo | null | undefined): CodeSource[] =>
  asksFor(action, user).map(({ source }) => source)

/** The first code that is asked for and not typed whole. */
export const missingCode = (
  action: GuardedAction,
  user: UserInfo | null | undefined,
  codes: Codes,
): CodeSource | undefined => codesAsked(action, user).find((source) => !isWholeCode(codes[source]))

/** What goes into the request: never a code that was not asked for, though it may have been typed. */
export const codeFields = (
  action: GuardedAction,
  user: UserInfo | null | undefined,
  codes: Codes,
): { totpCode?: string; code?: string } =>
  Object.fromEntries(asksFor(action, user).map(({ source, field }) => [field, codes[source]]))
