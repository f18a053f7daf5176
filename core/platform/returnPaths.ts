/**
 * Where pages in the system's browser end: a provider's sign-in, and an identity check. No screen has these addresses,
 * since the code that opened the page waits for them.
 */
export const RETURN_PATHS = ['auth', 'kyc'] as const
export type ReturnPath = (typeof RETURN_PATHS)[number]

/** Whether the code that opened a page still waits for it: not once the user has come back by the app's icon. */
export const browserPage = { isAwaited: false }
