import { asRecord } from '#/core/answers/readAnswer'
import { platformTimers, type Timers } from './timers'

/*
 * The server says in a small public document which groups of futures channels may be streamed. Whatever goes wrong
 * with it counts as "no": the screens then poll.
 */

export const STREAM_SWITCH_PATH = '/stream-switch.json'
export const STREAM_SWITCH_CACHE_TTL_MS = 30_000
export const STREAM_SWITCH_MAX_YES_AGE_MS = 300_000
export const STREAM_SWITCH_FETCH_TIMEOUT_MS = 5_000

export interface StreamSwitchDocument {
  enabled: boolean
  groups: Record<string, boolean>
}

export interface StreamSwitchOptions extends Partial<Pick<Timers, 'setTimer' | 'clearTimer'>> {
  apiBase: string
  fetchFn?: typeof fetch
  clock?: () => number
  cacheTtlMs?: number
  maxYesAgeMs?: number
  fetchTimeoutMs?: number
}

export interface StreamSwitchClient {
  readonly url: string
  /** Whether a recent answer allowed this group. Sends no request. */
  isCachedYesValid(group?: string): boolean
  invalidate(): void
  isEnabled(group?: string, force?: boolean): Promise<boolean>
}

export function buildStreamSwitchUrl(apiBase: unknown): string {
  if (typeof apiBase !== 'string') return ''
  try {
    const { protocol, host } = new URL(apiBase.trim())
    return host ? `${protocol}//${host}${STREAM_SWITCH_PATH}` : ''
  } catch {
    return ''
  }
}

/** Only a real `true` opens anything; a "true" in quotes does not. */
export function parseStreamSwitch(document: unknown, group = 'futures'): boolean {
  return enabledGroups(document).includes(group)
}

function enabledGroups(document: unknown): string[] {
  const { enabled, groups } = asRecord(document)
  if (enabled !== true) return []
  return Object.entries(asRecord(groups)).flatMap(([group, on]) => (on === true ? group : []))
}

export function createStreamSwitchClient({
  apiBase,
  fetchFn = (...request) => globalThis.fetch(...request),
  clock = Date.now,
  setTimer = platformTimers.setTimer,
  clearTimer = platformTimers.clearTimer,
  cacheTtlMs = STREAM_SWITCH_CACHE_TTL_MS,
  maxYesAgeMs = STREAM_SWITCH_MAX_YES_AGE_MS,
  fetchTimeoutMs = STREAM_SWITCH_FETCH_TIMEOUT_MS,
}: StreamSwitchOptions): StreamSwitchClient {
  const url = buildStreamSwitchUrl(apiBase)
  let fetchedAt = 0
  /** The groups that the last answer allowed. They all share its age. */
  let allowed: string[] = []

  function remember(groups: string[]) {
    fetchedAt = clock()
    allowed = groups
  }

  function isCachedYesValid(group = 'futures'): boolean {
    const age = clock() - fetchedAt
    return allowed.includes(group) && age >= 0 && age <= maxYesAgeMs
  }

  async function fetchDocument(): Promise<unknown> {
    const abort = new AbortController()
    let timer: unknown
    const timeout = new Promise<undefined>((resolve) => {
      timer = setTimer(() => {
        abort.abort()
        resolve(undefined)
      }, fetchTimeoutMs)
    })
    const answer = fetchFn(url, {
      method: 'GET',
      headers: { 'Cache-Control': 'no-cache', Pragma: 'no-cache' },
      signal: abort.signal,
    }).then((response) => (response.ok ? (response.json() as Promise<unknown>) : undefined))
    try {
      return await Promise.race([answer, timeout])
    } finally {
      clearTimer(timer)
    }
  }

  return {
    url,
    isCachedYesValid,
    invalidate() {
      fetchedAt = 0
      allowed = []
    },
    async isEnabled(group = 'futures', force = false) {
      const age = clock() - fetchedAt
      if (!force && fetchedAt > 0 && age >= 0 && age <= cacheTtlMs) return isCachedYesValid(group)
      let groups: string[] = []
      if (url) groups = enabledGroups(await fetchDocument().catch(() => undefined))
      remember(groups)
      return groups.includes(group)
    },
  }
}
