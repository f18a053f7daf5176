/** What a key may be given, in the order of its chips. Withdrawing is no longer among it. */
export const GRANTABLE_PERMS = ['Read', 'Trade']

/** The parts of a text with commas between them, as the exchange keeps permissions and addresses. */
export const listed = (text: string | null | undefined): string[] =>
  (text ?? '')
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean)

export const parsePerms = (value: unknown): string[] => (typeof value === 'string' ? listed(value) : [])
export const isGrantable = (name: string): boolean => GRANTABLE_PERMS.includes(name)
/** What an edit begins with: what can't be granted any more goes with the next change. */
export const editablePerms = (value: unknown): string[] => parsePerms(value).filter(isGrantable)

/** Each permission holds those before it. */
const LADDER = ['read', 'trade', 'withdraw']

function grantedScopes(permissions: string | null | undefined): Set<string> {
  const steps = listed(permissions).map((name) => LADDER.indexOf(name.toLowerCase()))
  // Those that this app doesn't know can't be told apart.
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
 * Whether a change lets the key be used from where it could not be used before. Addresses are compared as they are
 * written: rather one code too many than one too few.
 */
export function widensReach(before: string | null | undefined, after: string | null | undefined): boolean {
  const [old, next] = [listed(before), listed(after)]
  if (old.length === 0 || old.some(isAnywhere)) return false
  return next.length === 0 || next.some((address) => !old.includes(address))
}

/** Enough of a key to know it again. */
export const shownKey = (apiKey: string): string =>
  apiKey.length > 12 ? `${apiKey.slice(0, 8)}…${apiKey.slice(-4)}` : apiKey
