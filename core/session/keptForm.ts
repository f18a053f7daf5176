import { router, usePathname, type Href } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'
import { AppState } from 'react-native'
import { isAnyOpen } from '#/core/actions/nextStart'
import { asRecord, parseJson, readNumber, type ServerRecord } from '#/core/answers/readAnswer'
import { forgetAtSignOut, sessionMark } from '#/core/api/token'
import { secureStore } from '#/core/platform/secureStore'

const STORED = 'norvanta.keptForm'
/** A mailed code is good for about as long. */
const KEPT_MS = 15 * 60_000

let isKept = false
function forget(): void {
  if (isKept) secureStore.remove(STORED).catch(() => {})
  isKept = false
}
forgetAtSignOut(forget)

function readKept(): { page?: Href; fields?: ServerRecord } {
  const kept = asRecord(parseJson(secureStore.readNow(STORED) ?? ''))
  isKept = kept.page !== undefined
  const isOwn = kept.owner === sessionMark() && Date.now() - readNumber(kept.at) < KEPT_MS
  return isOwn ? { page: kept.page as Href, fields: asRecord(kept.fields) } : {}
}

/**
 * For a form that people leave to fetch a code from another app. Android may end this one meanwhile: then `fields` are
 * there when `page` opens again, and `useReopenedForm` opens it. Nothing is kept while a payment is open or unconfirmed,
 * since the same form may have paid already.
 */
export function useKeptForm(page: Href, fields: object | undefined): void {
  const text = fields && JSON.stringify({ page, fields })
  useEffect(() => {
    const keep = () => {
      if (AppState.currentState !== 'background' || !text || isAnyOpen()) return forget()
      isKept = true
      const entry = { ...asRecord(parseJson(text)), owner: sessionMark(), at: Date.now() }
      secureStore.write(STORED, JSON.stringify(entry)).catch(() => {})
    }
    keep()
    const changes = AppState.addEventListener('change', keep)
    return () => changes.remove()
  }, [text])
}

/** What was kept of the form on this page, to begin with. `useKeptForm` forgets it as soon as the form is there. */
export function keptFields(page: Href): ServerRecord | undefined {
  const kept = readKept()
  return kept.page === page ? kept.fields : undefined
}

/** At the start of the app: opens the page of a kept form, unless a link has led elsewhere. */
export function useReopenedForm(): void {
  const address = usePathname()
  const open = useEffectEvent(() => {
    const { page } = readKept()
    if (page && address === '/') router.push(page)
  })
  useEffect(() => open(), [])
}
