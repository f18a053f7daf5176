/**
 * Where pages in the system's browser end: a provider's sign-in, and an identity check. No screen opens
 * at these addresses, since the code that opened the page waits for them.
 */
export const RETURN_PATHS = ['auth', 'kyc'] as const
export type ReturnPath = (typeof RETURN_PATHS)[number]

/** False once the user has come back another way: then the page's link finds nobody. */
export const browserPage = { isAwaited: false }
