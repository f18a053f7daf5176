/**
 * Where pages in the system's browser end: a provider's sign-in, and the check of somebody's identity. No screen opens
 * at these addresses, since whoever showed the page is waiting for them.
 */
export const RETURN_PATHS = ['auth', 'kyc'] as const
export type ReturnPath = (typeof RETURN_PATHS)[number]
