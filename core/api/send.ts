import { API_BASE, APP_BUILD_VERSION, APP_KEY, APP_USER_AGENT } from './config'

export const APP_HEADERS = {
  'User-Agent': APP_USER_AGENT,
  'X-App-Key': APP_KEY,
  'X-App-Version': APP_BUILD_VERSION,
}

/** Tells the exchange whose request it is. No other server learns that, whatever address a request was given. */
export const sessionHeader = (address: string, token: string | null): { Authorization?: string } =>
  token && address.startsWith(`${API_BASE}/`) ? { Authorization: token } : {}

/** Tells the exchange that an order was given on the phone. */
export const ORDER_SOURCE_MOBILE = { 'X-Order-Source': 'mobile' }

export const REQUEST_TIMEOUT_MS = 15_000

/** A failure whose message is for people. Whatever else a request fails with has a message from Android's own code. */
export class RequestFailure extends Error {}

/**
 * Whether a request has failed before anything of it was sent. The phone's `fetch` tells the name of Java's exception, and
 * these come only then: `modules/phone` sees to it for whatever changes something.
 */
export const hasNeverLeft = (failure: unknown): boolean =>
  /java\.net\.((UnknownHost|NoRouteToHost|Connect)Exception|SocketTimeoutException: failed to connect)/.test(
    String(failure),
  )

/**
 * One request and the reading of its answer, each given up after its time. The phone's `fetch` hands an answer over at
 * its first byte, and the rest may never come: then the connection is ended too, or a few of them would block the app.
 */
export async function send<Result>(
  address: string,
  request: RequestInit,
  timeout: number,
  read: (answer: Response) => Promise<Result>,
  readTimeout = timeout,
): Promise<Result> {
  const stop = new AbortController()
  async function within<Step>(time: number, step: Promise<Step>): Promise<Step> {
    let timer: ReturnType<typeof setTimeout> | undefined
    const late = new Promise<never>((_resolve, reject) => {
      timer = setTimeout(() => {
        reject(new RequestFailure(`Request timeout (${time}ms)`))
        stop.abort()
      }, time)
    })
    try {
      return await Promise.race([step, late])
    } finally {
      clearTimeout(timer)
    }
  }
  const answer = await within(timeout, fetch(address, { ...request, signal: stop.signal }))
  return within(readTimeout, read(answer))
}
