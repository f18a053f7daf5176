import { router, usePathname, type Href } from 'expo-router'
import { useEffect, useEffectEvent, useId } from 'react'
import { AppState } from 'react-native'
import { isAnyOpen } from '#/core/actions/nextStart'
import { asRecord, readNumber, type ServerRecord } from '#/core/answers/readAnswer'
import { ownEntry } from '#/core/api/ownEntry'
import { emptyPhotos } from '#/core/platform/cacheFolder'

interface KeptForm {
  /** Opens the form. */
  page: Href
  /** What it begins with: see `keptFields`. */
  fields?: object
  /** How long people may need it. When left out, 15: about as long as a mailed code is good for. */
  minutes?: number
  /** Keeps the form also while a payment is open or unconfirmed. Any other form may have paid already. */
  safeToRepeat?: boolean
}

const entry = ownEntry('norvanta.keptForm')
/** The forms on all open pages, the topmost last; undefined while there is nothing to keep. */
const openForms = new Map<string, KeptForm | undefined>()

function keep(): void {
  const forms = AppState.currentState === 'background' ? [...openForms.values()] : []
  const form = forms.filter((one) => one && (one.safeToRepeat || !isAnyOpen())).at(-1)
  // A page that was opened again may still be loading its form, which then needs what is kept.
  if (!form) return openForms.size ? entry.forget() : undefined
  const { page, fields, minutes = 15 } = form
  entry.write({ page, fields, until: Date.now() + minutes * 60_000 })
}

function readKept(): { page?: Href; fields?: ServerRecord } {
  const { page, fields, until } = entry.read()
  return Date.now() < readNumber(until) ? { page: page as Href, fields: asRecord(fields) } : {}
}

/**
 * For what people leave for another app: to fetch a code, to pay, to photograph a passport. Android may end this one
 * meanwhile: then `useReopenedForm` opens the page again, and `keptFields` fills it in.
 */
export function useKeptForm(form: KeptForm | undefined): void {
  const id = useId()
  useEffect(() => {
    openForms.set(id, form)
    // In front, this forgets what the form began with. While the app is away, it keeps what changes: an upload may end.
    keep()
  })
  useEffect(() => () => void openForms.delete(id), [id])
}

/** What was kept of the form on this page, to begin with. */
export function keptFields(page: Href): ServerRecord | undefined {
  const kept = readKept()
  return kept.page === page ? kept.fields : undefined
}

/** At the start of the app: opens the page of a kept form, unless a link has led elsewhere. */
export function useReopenedForm(): void {
  const address = usePathname()
  const open = useEffectEvent(() => {
    const kept = readKept()
    try {
      emptyPhotos(JSON.stringify(kept))
    } catch {
      // The next start tries again.
    }
    if (!kept.page) entry.forget()
    else if (address === '/') router.push(kept.page)
  })
  useEffect(() => {
    open()
    const changes = AppState.addEventListener('change', keep)
    return () => changes.remove()
  }, [])
}
