/** The permissions that a key can get, in the order of their chips. "Withdraw" is no longer one of them. */
export const GRANTABLE_PERMS = ['Read', 'Trade']

/** Splits a text at its commas, as the exchange writes lists of permissions and addresses. */
export const listed = (text: string | null | undefined): string[] =>
  (text ?? '')
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean)

export const parsePerms = (value: unknown): string[] => (typeof value === 'string' ? listed(value) : [])
export const isGrantable = (name: string): boolean => GRANTABLE_PERMS.includes(name)
/** The permissions chosen when an edit begins. Saving it drops those that can't be granted any more. */
export const editablePerms = (value: unknown): string[] => parsePerms(value).filter(isGrantable)

/** Each permission includes those before it. */
const LADDER = ['read', 'trade', 'withdraw']

function grantedScopes(permissions: string | null | undefined): Set<string> {
  const steps = listed(permissions).map((name) => LADDER.indexOf(name.toLowerCase()))
  // All permissions that this app doesn't know count as the same one.
  return new Set(steps.flatMap((step) => (step < 0 ? ['?'] : LADDER.slice(0, step + 1))))
}

/** Whether a change lets the key do what it could not do before. */
export function widensPrivilege(
  before: string | null | undefined,
  after: string | null | undefined,
): boolean {
  const old = grantedScopes(before)
  return [...grantedScopes(after)].some((scope) => !old.has(scope))
}

const isAnywhere = (address: string) => ['*', '0.0.0.0', '::'].includes(address) || address.endsWith('/0')

/**
 * Whether a change lets the key be used from where it could not be used before. Addresses are compared as texts, so
 * the user is asked for a code rather once too often.
 */
export function widensReach(before: string | null | undefined, after: string | null | undefined): boolean {
  const [old, next] = [listed(before), listed(after)]
  if (old.length === 0 || old.some(isAnywhere)) return false
  return next.length === 0 || next.some((address) => !old.includes(address))
}

/** Enough of a key to recognise it. */
export const shownKey = (apiKey: string): string =>
  apiKey.length > 12 ? `${apiKey.slice(0, 8)}…${apiKey.slice(-4)}` : apiKey
