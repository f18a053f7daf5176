import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'
import { handleAuthExpiry } from '#/core/api/authExpiry'
import { API_BASE } from '#/core/api/config'
import { APP_HEADERS, REQUEST_TIMEOUT_MS, send, sessionHeader } from '#/core/api/send'
import { getToken, onTokenChange } from '#/core/api/token'
import { removeFromCache, saveToCache } from '#/core/platform/cacheFolder'
import { keepsAllPixels } from './zoomRules'

/** Which record a private file belongs to, and which one of its files it is. */
export interface PrivateFileRef {
  cls: 'feedback' | 'message' | 'ticket' | 'p2p-appeal' | 'p2p-proof' | 'p2p-chat' | 'p2p-qr'
  rowId?: number | string | undefined
  /** Appeals only: which evidence, and its place there. */
  slot?: string | undefined
  index?: number | undefined
  /** Tickets only: the path that the message carries. */
  directPath?: string | null | undefined
  /** The public path under which older records still keep the file. */
  legacy?: string | null | undefined
}

export interface LoadedFile {
  uri: string
  type?: string | undefined
  /** A copy in this phone's cache, to be released when nothing shows it any more. */
  local: boolean
  /** A picture that the phone may draw without making it smaller first. */
  keepsAllPixels?: boolean
}

export function privateFilePath(ref: PrivateFileRef): string | undefined {
  if (ref.cls === 'ticket' && ref.directPath) {
    const path = ref.directPath.trim()
    return /^\/uc\/files\/ticket\/\d+\?slot=[0-9a-fA-F]{24}$/.test(path) ? path : undefined
  }
  const rowId = Number(ref.rowId)
  if (!Number.isSafeInteger(rowId) || rowId <= 0) return undefined
  const place = ref.cls === 'p2p-appeal' ? `?slot=${ref.slot ?? 'img'}&i=${ref.index ?? 0}` : ''
  return `/uc/files/${ref.cls}/${rowId}${place}`
}

export function legacyPublicPath(path: unknown): string | undefined {
  const trimmed = typeof path === 'string' ? path.trim() : ''
  const sound = /^\/upload\/(?!private\/)[\w./-]+$/.test(trimmed) && !/\.\.|\/\//.test(trimmed)
  return sound ? trimmed : undefined
}

const extensions: Record<string, string> = {
  'image/png': 'png',
  'image/jpeg': 'jpg',
  'image/gif': 'gif',
  'image/webp': 'webp',
  'application/pdf': 'pdf',
}

export function servedType(contentType: string | null | undefined): string | undefined {
  const type = contentType?.split(';')[0]!.trim().toLowerCase()
  return type && Object.hasOwn(extensions, type) ? type : undefined
}

export function classifyResponse(
  status: number,
  contentType: string | null | undefined,
): 'file' | 'fallback' | 'auth' | 'error' {
  if (status === 401) return 'auth'
  if (status === 404) return 'fallback'
  if (status !== 200) return 'error'
  if (servedType(contentType)) return 'file'
  // JSON instead of a file means that this record has none at this address.
  return /^application\/json/i.test(contentType ?? '') ? 'fallback' : 'error'
}

/** With the session, and so only for the exchange's own addresses. */
export const requestHeaders = () => ({ ...APP_HEADERS, ...sessionHeader(`${API_BASE}/`, getToken()) })

/** Enough for ten megabytes on a slow connection. */
const DOWNLOAD_TIMEOUT_MS = 120_000
let downloads = 0

/** Fetches a file with the session's token into the cache, or finds its older public address. */
export async function loadPrivateFile(ref: PrivateFileRef): Promise<LoadedFile | undefined> {
  const path = privateFilePath(ref)
  const file = path ? await download(path).catch(() => undefined) : 'elsewhere'
  if (file !== 'elsewhere') return file
  const legacy = legacyPublicPath(ref.legacy)
  return legacy ? { uri: API_BASE + legacy, local: false } : undefined
}

async function download(path: string): Promise<LoadedFile | 'elsewhere' | undefined> {
  const token = getToken()
  const read = async (answer: Response) => {
    const type = answer.headers.get('content-type')
    const outcome = classifyResponse(answer.status, type)
    if (outcome === 'auth') void handleAuthExpiry(path, answer.status, undefined, token)
    return outcome === 'file' ? { type: servedType(type)!, content: await answer.arrayBuffer() } : outcome
  }
  const request = { headers: requestHeaders() }
  const answer = await send(API_BASE + path, request, REQUEST_TIMEOUT_MS, read, DOWNLOAD_TIMEOUT_MS)
  if (answer === 'fallback') return 'elsewhere'
  if (typeof answer === 'string') return undefined

  const { type, content } = answer
  const uri = await saveToCache(`${downloads++}.${extensions[type]}`, new Uint8Array(content), type)
  const file = { uri, type, local: true, keepsAllPixels: keepsAllPixels(content) }
  if (getToken() === token) return file
  // Signed out meanwhile: nothing of that account stays in the cache.
  releasePrivateFile(file)
  return undefined
}

export function releasePrivateFile(file: LoadedFile | undefined): void {
  if (!file?.local) return
  try {
    removeFromCache(file.uri)
  } catch {
    // Signing out empties the whole folder.
  }
}

/** The file for as long as the component is mounted; its copy on the phone goes with the component. */
export function usePrivateFile(ref: PrivateFileRef) {
  const [attempt, setAttempt] = useState(0)
  // With the session the file goes too, also from screens that stay mounted.
  const session = useSyncExternalStore(onTokenChange, getToken)
  const wanted = JSON.stringify([privateFilePath(ref), legacyPublicPath(ref.legacy), attempt, session])
  const [result, setResult] = useState<{ wanted: string; file: LoadedFile | undefined }>()

  // What the reference leads to decides when to load, not the object, which is a new one at every render.
  const load = useEffectEvent(() => loadPrivateFile(ref))
  useEffect(() => {
    let current = true
    let shown: LoadedFile | undefined
    void load().then((file) => {
      if (!current) return releasePrivateFile(file)
      shown = file
      setResult({ wanted, file })
    })
    return () => {
      current = false
      releasePrivateFile(shown)
    }
  }, [wanted])

  const done = result?.wanted === wanted
  return {
    file: done ? result.file : undefined,
    loading: !done,
    reload: () => setAttempt((count) => count + 1),
  }
}
