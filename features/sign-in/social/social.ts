import { queryOptions } from '@tanstack/react-query'
import { needRecord, type ServerRecord } from '#/core/answers/readAnswer'
import { apiFetch, apiGet, isSuccess, refusalOf, type ApiEnvelope } from '#/core/api/client'
import { API_BASE } from '#/core/api/config'
import { queryClient } from '#/core/api/queryClient'
import { openBrowserSession, returnLink } from '#/core/platform/browserSession'
import { keepProof, readProof, type SignInProof } from '#/core/session/signInProof'
import { readToken } from '#/features/sign-in/signInRules'
import { createPkcePair } from './pkce'

export type Provider = 'google' | 'apple' | 'metamask' | 'telegram'

/** Which sign-in providers the exchange accepts, and the name of its Telegram bot. */
export type SocialConfig = ServerRecord
export const fetchSocialConfig = async (): Promise<SocialConfig> =>
  needRecord(await apiGet('/uc/social/config', { skipAuth: true }))
export const socialConfigQuery = queryOptions({
  queryKey: ['sign-in', 'social-config'],
  queryFn: fetchSocialConfig,
  staleTime: 300_000,
})

/** Android has no sign-in of Apple's own. */
export const appleSupported = (): boolean => false
export const appleLogin = (): Promise<{ identityToken: string }> =>
  Promise.reject(new Error('Apple Sign-In is not available on this device'))

export const APP_AUTH_EXCHANGE_PATH = '/uc/app-auth/exchange'

/** Lets the exchange's web page do the provider's part and trades the code it sends back for a session token. */
export async function webBridgeLogin(provider: Provider): Promise<{ token: string }> {
  const proof = readProof() ?? (await createPkcePair())
  keepProof(proof)
  const back = returnLink('auth')
  const query = new URLSearchParams({ app: '1', provider, return: back, challenge: proof.challenge })
  const link = await openBrowserSession(`${API_BASE}/login?${query.toString()}`, back)
  if (!link) throw new Error('Login cancelled')
  return finishLogin(link, proof)
}

/** For the link with which the web page ends. */
export async function finishLogin(link: string, { verifier }: SignInProof) {
  const code = new URL(link).searchParams.get('code')
  if (!isValidCode(code)) throw new Error('No valid authorization code returned')
  const body = new URLSearchParams([
    ['code', code],
    ['verifier', verifier],
  ]).toString()
  // The same link may come twice, and its code is good for one request: `fetchQuery` sends no second while that runs.
  const answer = await queryClient.fetchQuery({
    queryKey: ['sign-in', body],
    queryFn: () => apiFetch(APP_AUTH_EXCHANGE_PATH, { method: 'POST', body, skipAuth: true }),
    staleTime: 0,
    gcTime: 0,
  })
  const token = tokenFromExchangeAnswer(answer)
  if (!token) throw new Error(refusalOf(answer) || 'Could not complete sign-in handoff')
  return { token }
}

export const isValidCode = (code: unknown): code is string =>
  typeof code === 'string' && /^[A-Za-z0-9_-]{16,128}$/.test(code)

/** The token stands in the answer's data, or is the data. */
export function tokenFromExchangeAnswer(answer: ApiEnvelope | null | undefined): string | undefined {
  if (!answer || !isSuccess(answer)) return undefined
  return readToken(typeof answer.data === 'string' ? { token: answer.data } : answer.data)
}
