export const POLL_TIMEOUT_MS = 8_000

/** The server or the way to it is in trouble: ask less often. */
export class PollDistress extends Error {
  readonly distress = true
  readonly status: number | undefined
  constructor(message: string, status?: number) {
    super(message)
    this.status = status
  }
}

/** The request itself was wrong; asking less often would not help. */
export class PollClientError extends Error {
  readonly distress = false
  readonly status: number
  constructor(status: number) {
    super(`HTTP ${status}`)
    this.status = status
  }
}

export const isDistress = (error: unknown): boolean => !(error instanceof PollClientError)

/** One request of the polling that stands in for the stream: it has no retries, and always ends in time. */
export async function pollFetchJson(
  url: string,
  timeoutMs = POLL_TIMEOUT_MS,
  fetchFn: typeof fetch = (...request) => globalThis.fetch(...request),
  headers: Record<string, string> = {},
): Promise<unknown> {
  const abort = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeout = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => {
      reject(new PollDistress('timeout'))
      abort.abort()
    }, timeoutMs)
  })
  try {
    return await Promise.race([request(url, fetchFn, headers, abort.signal), timeout])
  } finally {
    clearTimeout(timer)
  }
}

async function request(
  url: string,
  fetchFn: typeof fetch,
  headers: Record<string, string>,
  signal: AbortSignal,
): Promise<unknown> {
  const response = await fetchFn(url, { method: 'GET', headers, signal }).catch(() => {
    throw new PollDistress('network')
  })
  const { status } = response
  if (status === 429 || status >= 500) throw new PollDistress(`HTTP ${status}`, status)
  if (status < 200 || status > 299) throw new PollClientError(status)
  try {
    return await response.json()
  } catch {
    throw new PollDistress('invalid-json', status)
  }
}
