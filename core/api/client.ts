import { asRecord } from '#/core/answers/readAnswer'
import { handleAuthExpiry } from './authExpiry'
import { urlOf } from './config'
import { APP_HEADERS, hasNeverLeft, REQUEST_TIMEOUT_MS, RequestFailure, send, sessionHeader } from './send'
import { isSuspendedRefusal, reportSuspendedRefusal } from './suspension'
import { getToken } from './token'

export interface ApiEnvelope {
  code: number
  message: string
  data: unknown
}

/** What `apiFetch` and uploads fail with. Its message is for the user's eyes. */
export class ApiError extends Error {
  override readonly name = 'ApiError'
  /** The server's code, undefined if its answer has none; -1 when no answer came, or none that can be read. */
  readonly code: number
  readonly status: number | undefined
  readonly data: unknown

  constructor(message: string, code: number, status?: number, data?: unknown) {
    super(message)
    this.code = code
    this.status = status
    this.data = data
  }
  get isAuthError(): boolean {
    return this.code === 4000 || this.status === 401
  }
  get isRetryable(): boolean {
    return this.code === -1 || (this.status !== undefined && this.status >= 500)
  }
}

/** For a request that never left the phone: the exchange can't have done what it asks. */
export class NeverSent extends ApiError {
  constructor(message: string) {
    super(message, -1)
  }
}

export interface RequestOptions {
  method?: string
  headers?: Record<string, string>
  body?: string
  /** Milliseconds for one try. */
  timeout?: number
  /** Further tries; only GET and HEAD ever get any. */
  retries?: number
  /** Sends no token, and a refusal says nothing about the session. */
  skipAuth?: boolean
}

const RETRY_WAITS_MS = [1000, 3000]

export async function apiFetch(path: string, options: RequestOptions = {}): Promise<ApiEnvelope> {
  const { timeout = REQUEST_TIMEOUT_MS, retries = 2, skipAuth = false, ...request } = options
  const token = skipAuth ? null : getToken()
  const address = urlOf(path)
  const headers: Record<string, string> = {
    ...APP_HEADERS,
    ...request.headers,
    ...sessionHeader(address, token),
  }
  if (request.method === 'POST') headers['Content-Type'] ??= 'application/x-www-form-urlencoded'
  // A second POST could be a second withdrawal.
  const repeatable = ['GET', 'HEAD'].includes((request.method ?? 'GET').toUpperCase())
  const lastTry = repeatable ? retries : 0

  for (let attempt = 0; ; attempt++) {
    try {
      const { status, envelope } = await send(address, { ...request, headers }, timeout, async (answer) => ({
        status: answer.status,
        envelope: await readEnvelope(answer),
      }))
      if (envelope.code === 4000 || status === 401) {
        const expired = !skipAuth && (await handleAuthExpiry(path, status, envelope.code, token))
        throw sessionRefusal(expired, status)
      }
      if (isSuspendedRefusal(envelope)) reportSuspendedRefusal()
      // Gateways answer 502 or 504 when the exchange has not answered them: the change may have been made all the same.
      if (!repeatable && (status === 502 || status === 504))
        throw new ApiError(envelope.message || 'Request failed', -1)
      if (status < 500 || attempt >= lastTry) return envelope
    } catch (failure) {
      if (failure instanceof ApiError) throw failure
      const reason = failure instanceof RequestFailure ? failure.message : 'Network request failed'
      if (attempt >= lastTry) throw hasNeverLeft(failure) ? new NeverSent(reason) : new ApiError(reason, -1)
    }
    await new Promise((wake) => setTimeout(wake, RETRY_WAITS_MS[attempt] ?? 3000))
  }
}

export const sessionRefusal = (expired: boolean, status: number): ApiError =>
  new ApiError(
    expired ? 'Session expired. Please log in again.' : 'Could not complete the request. Please try again.',
    4000,
    status,
  )

/** After this, nobody waits for what they have pressed. */
const PRESS_HOLDS_MS = 60_000

/**
 * For what takes several requests: call the result before each one that changes something. Another user may have signed
 * in meanwhile, and nothing may be done in their name. Nor may an order go out hours after its press: in the background
 * a phone stops all timers, and the app goes on from there on return. `longest` is for what takes its time, such as files.
 */
export function holdSession(longest = PRESS_HOLDS_MS): () => void {
  const token = getToken()
  const pressedAt = Date.now()
  return () => {
    if (getToken() !== token) throw sessionRefusal(false, 401)
    if (Date.now() - pressedAt > longest)
      throw new NeverSent('Could not complete the request. Please try again.')
  }
}

async function readEnvelope(answer: Response): Promise<ApiEnvelope> {
  try {
    return asEnvelope(await answer.json())
  } catch (failure) {
    // Gateways in front of the server answer 401 and 429 in HTML.
    if (answer.status === 401) return { code: 4000, message: 'Unauthorized (401)', data: null }
    if (answer.status === 429) return { code: 429, message: 'Non-JSON response (429)', data: null }
    throw (failure as Error).name === 'SyntaxError'
      ? new RequestFailure(`Request failed (${answer.status})`)
      : failure
  }
}

/** The message is shown to the user, so anything but text is dropped. */
export function asEnvelope(body: unknown): ApiEnvelope {
  // Some answers are a bare list. It is passed on as it is; without a code it counts as no success.
  if (Array.isArray(body)) return body as unknown as ApiEnvelope
  const envelope = asRecord(body)
  const message = typeof envelope.message === 'string' ? envelope.message : ''
  return { ...envelope, message } as ApiEnvelope
}

export const isSuccess = ({ code }: { code?: unknown }): boolean => code === 0 || code === 200

/** The server's words for a refusal. A success that lacks its payload has none: its "SUCCESS" would mislead people. */
export const refusalOf = (envelope: ApiEnvelope): string => (isSuccess(envelope) ? '' : envelope.message)

/** The payload of a successful answer, null where it has none. Others throw, with the server's words or `failure`. */
export function dataOf(envelope: ApiEnvelope, failure = 'Request failed'): unknown {
  if (isSuccess(envelope)) return envelope.data ?? null
  throw new ApiError(envelope.message || failure, envelope.code, undefined, envelope.data)
}

export async function apiGet(path: string, options?: RequestOptions): Promise<unknown> {
  return dataOf(await apiFetch(path, options))
}

/** Sends a form. Fields that are undefined stay out; null travels as the text "null". */
export async function apiPost(path: string, params: object = {}, options?: RequestOptions): Promise<unknown> {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(params))
    if (value !== undefined) form.append(name, String(value))
  return dataOf(await apiFetch(path, { method: 'POST', body: form.toString(), ...options }))
}

export async function apiPostJson(path: string, body: unknown, options?: RequestOptions): Promise<unknown> {
  const headers = { 'Content-Type': 'application/json', ...options?.headers }
  return dataOf(await apiFetch(path, { method: 'POST', body: JSON.stringify(body), ...options, headers }))
}
