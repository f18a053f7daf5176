import { APP_BUILD_VERSION, APP_KEY, APP_USER_AGENT } from './config'

export const APP_HEADERS = {
  'User-Agent': APP_USER_AGENT,
  'X-App-Key': APP_KEY,
  'X-App-Version': APP_BUILD_VERSION,
}

export const REQUEST_TIMEOUT_MS = 15_000

/** One request, given up when no answer has begun in time. The failure of a time-out says so in its message. */
export async function send(address: string, request: RequestInit, timeout: number): Promise<Response> {
  const stop = new AbortController()
  const timer = setTimeout(() => stop.abort(), timeout)
  try {
    return await fetch(address, { ...request, signal: stop.signal })
  } catch (failure) {
    throw stop.signal.aborted ? new Error(`Request timeout (${timeout}ms)`) : failure
  } finally {
    clearTimeout(timer)
  }
}
