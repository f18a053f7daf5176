import { asRecord } from '#/core/answers/readAnswer'
import { API_BASE } from './config'
import { APP_HEADERS, REQUEST_TIMEOUT_MS, send } from './send'
import { getToken, setToken } from './token'

export const SESSION_CHECK_PATH = '/uc/user-info'

interface Refusal {
  endpoint: string
  status: number | undefined
  code: number | undefined
  confirmedExpired: boolean
}
interface Inputs {
  getToken(): string | null
  setToken(token: null): void
  onAuthExpired(): void
  probeSession(): Promise<{ code: number; status: number }>
  logRefusal?(refusal: Refusal): void
}

export const isSessionCheckEndpoint = (path: string): boolean =>
  path.endsWith(SESSION_CHECK_PATH) || path.includes(`${SESSION_CHECK_PATH}?`)

/**
 * A refused request does not prove that the session is gone: the server may refuse one endpoint for reasons of
 * its own. One check decides for all requests refused meanwhile, and the session ends at most once.
 */
export function createAuthExpiryCoordinator(inputs: Inputs) {
  let expired = false
  let check: Promise<boolean> | undefined

  function expireNow(token?: string | null): void {
    if (expired || (token && inputs.getToken() !== token)) return
    expired = true
    inputs.setToken(null)
    inputs.onAuthExpired()
  }

  function log(refusal: Refusal): void {
    try {
      inputs.logRefusal?.(refusal)
    } catch {
      // A log that fails decides nothing about the session.
    }
  }

  async function checkSession(refusal: Omit<Refusal, 'confirmedExpired'>, token: string): Promise<boolean> {
    const confirmedExpired = await inputs.probeSession().then(
      ({ code, status }) => code === 4000 || status === 401,
      () => false,
    )
    log({ ...refusal, confirmedExpired })
    if (confirmedExpired) expireNow(token)
    return confirmedExpired
  }

  function reset(): void {
    expired = false
    check = undefined
  }

  /**
   * Answers whether the session is over. `refused` is the token that the request carried: an old one says
   * nothing about the session of now.
   */
  async function handleRefusal(
    endpoint: string,
    status?: number,
    code?: number,
    refused?: string | null,
  ): Promise<boolean> {
    if (expired) return true
    const token = inputs.getToken()
    if (!token || (refused && refused !== token)) return false
    const refusal = { endpoint, status, code }
    if (isSessionCheckEndpoint(endpoint)) {
      log({ ...refusal, confirmedExpired: true })
      expireNow(token)
      return true
    }
    if (!check) {
      const mine = checkSession(refusal, token).finally(() => {
        // A new session may have begun a check of its own meanwhile.
        if (check === mine) check = undefined
      })
      check = mine
    }
    return check
  }

  return { reset, expireNow, handleRefusal }
}

/** Asks the server once whether the held token still counts. */
export async function probeSession(): Promise<{ code: number; status: number }> {
  const token = getToken()
  if (!token) return { code: 4000, status: 401 }
  const headers = { ...APP_HEADERS, Authorization: token }
  return send(API_BASE + SESSION_CHECK_PATH, { headers }, REQUEST_TIMEOUT_MS, async (answer) => {
    const body = asRecord(await answer.json().catch(() => null))
    const code = body.code ?? (answer.status === 401 ? 4000 : -1)
    return { code: Number(code), status: answer.status }
  })
}

let onExpired: (() => void) | undefined
export const setAuthExpiredHandler = (handler: () => void): void => void (onExpired = handler)

const coordinator = createAuthExpiryCoordinator({
  getToken,
  setToken,
  onAuthExpired: () => onExpired?.(),
  probeSession,
  // The endpoint without its query, which may name an e-mail or an address.
  logRefusal: ({ endpoint, ...decision }) =>
    // eslint-disable-next-line no-console
    console.warn('[api] auth refusal', endpoint.split('?')[0], decision),
})

/** Tells whether a refusal means that the session is over: for `apiFetch`, uploads and private files. */
export const handleAuthExpiry = coordinator.handleRefusal
export const resetAuthExpiryGuard = coordinator.reset
