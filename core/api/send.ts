import { APP_BUILD_VERSION, APP_KEY, APP_USER_AGENT } from './config'

export const APP_HEADERS = {
  'User-Agent': APP_USER_AGENT,
  'X-App-Key': APP_KEY,
  'X-App-Version': APP_BUILD_VERSION,
}

/** Tells the exchange that an order was given on the phone. */
export const ORDER_SOURCE_MOBILE = { 'X-Order-Source': 'mobile' }

export const REQUEST_TIMEOUT_MS = 15_000

export class RequestTimeout extends Error {
  constructor(timeout: number) {
    super(`Request timeout (${timeout}ms)`)
  }
}

/** One request, given up when no answer has begun in time. */
export async function send(address: string, request: RequestInit, timeout: number): Promise<Response> {
  const stop = new AbortController()
  const timer = setTimeout(() => stop.abort(), timeout)
  try {
    return await fetch(address, { ...request, signal: stop.signal })
  } catch (failure) {
    throw stop.signal.aborted ? new RequestTimeout(timeout) : failure
  } finally {
    clearTimeout(timer)
  }
}

/** An answer that has begun may still never end: the phone's `fetch` hands it over at its first byte. */
export async function within<Value>(timeout: number, reading: Promise<Value>): Promise<Value> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const late = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => reject(new RequestTimeout(timeout)), timeout)
  })
  try {
    return await Promise.race([reading, late])
  } finally {
    clearTimeout(timer)
  }
}
