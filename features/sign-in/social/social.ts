import { apiFetch, isSuccess, type ApiEnvelope } from '#/core/api/client'
import { API_BASE } from '#/core/api/config'
import { openBrowserSession, returnLink } from '#/core/platform/browserSession'
import { readToken } from '#/features/sign-in/signInRules'
import { createPkcePair } from './pkce'

export type Provider = 'google' | 'apple' | 'metamask' | 'telegram'

/** Which outside providers the exchange takes, and whatever else it says about them. */
export interface SocialConfig {
  google: boolean
  googleClientId: string | null
  apple: boolean
  appleClientId: string | null
  metamask: boolean
  telegram: boolean
  [field: string]: unknown
}
const NOTHING_OFFERED: SocialConfig = {
  google: false,
  googleClientId: null,
  apple: false,
  appleClientId: null,
  metamask: false,
  telegram: false,
}
let known: SocialConfig | undefined

/** Asked once for each run; after a failure the next caller asks again. */
export async function fetchSocialConfig(): Promise<SocialConfig> {
  if (known) return known
  const answer = await apiFetch('/uc/social/config', { skipAuth: true }).catch(() => undefined)
  if (!answer?.data || !isSuccess(answer)) return NOTHING_OFFERED
  known = { ...NOTHING_OFFERED, ...(answer.data as Partial<SocialConfig>) }
  return known
}

/** Android has no sign-in of Apple's own. */
export const appleSupported = (): boolean => false
export const appleLogin = (): Promise<{ identityToken: string }> =>
  Promise.reject(new Error('Apple Sign-In is not available on this device'))

export const APP_AUTH_EXCHANGE_PATH = '/uc/app-auth/exchange'

/** Lets the exchange's web page do the provider's part and trades the code it sends back for a session token. */
export async function webBridgeLogin(provider: Provider): Promise<{ token: string }> {
  const { verifier, challenge } = await createPkcePair()
  const back = returnLink('auth')
  const query = new URLSearchParams({ app: '1', provider, return: back, challenge })
  const link = await openBrowserSession(`${API_BASE}/login?${query.toString()}`, back)
  if (!link) throw new Error('Login cancelled')

  const code = new URL(link).searchParams.get('code')
  if (!isValidCode(code)) throw new Error('No valid authorization code returned')
  const body = new URLSearchParams([
    ['code', code],
    ['verifier', verifier],
  ]).toString()
  const answer = await apiFetch(APP_AUTH_EXCHANGE_PATH, { method: 'POST', body, skipAuth: true })
  const token = tokenFromExchangeAnswer(answer)
  if (!token) throw new Error(answer.message || 'Could not complete sign-in handoff')
  return { token }
}

export const isValidCode = (code: unknown): code is string =>
  typeof code === 'string' && /^[A-Za-z0-9_-]{16,128}$/.test(code)

/** The token stands in the answer's data, or is the data. */
export function tokenFromExchangeAnswer(answer: ApiEnvelope | null | undefined): string | undefined {
  if (!answer || !isSuccess(answer)) return undefined
  return readToken(typeof answer.data === 'string' ? { token: answer.data } : answer.data)
}
