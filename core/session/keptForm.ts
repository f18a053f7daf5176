import { router, useGlobalSearchParams, usePathname, type Href } from 'expo-router'
import { useEffect, useEffectEvent, useId, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { asRecord, readNumber, type ServerRecord } from '#/core/answers/readAnswer'
import { APP_BUILD_VERSION } from '#/core/api/config'
import { ownEntry } from '#/core/api/ownEntry'
import { getToken } from '#/core/api/token'
import { emptyPhotos } from '#/core/platform/cacheFolder'

interface KeptForm {
  /** Opens the form. */
  page: Href
  /** What it begins with: see `keptFields`. Never a password, a code or a key. */
  fields?: object
  /** How long people may need it. When left out, 15: about as long as a mailed code is good for. */
  minutes?: number
  /** The `useAction` that sends the form. What is on its way, or may have gone through, isn't kept. */
  action?: { busy: boolean; mayHaveGoneThrough: boolean }
}

const entry = ownEntry('norvanta.keptForm')
/** The forms on all open pages, the topmost last; undefined while there is nothing to keep. */
const openForms = new Map<string, (KeptForm & { session: string | null }) | undefined>()

function keep(): void {
  // A page that was opened again may still be loading its form, which then needs what is kept.
  if (openForms.size === 0) return undefined
  const forms = AppState.currentState === 'background' ? [...openForms.values()] : []
  const form = forms.filter((one) => one?.session === getToken()).at(-1)
  if (!form) return entry.forget()
  const { page, fields, minutes = 15 } = form
  entry.write({ page, fields, build: APP_BUILD_VERSION, until: Date.now() + minutes * 60_000 })
}

interface Kept {
  page?: Href
  fields?: unknown
  /** How often the page was opened without its form. */
  opened?: unknown
}

function readKept(): Kept {
  const kept = entry.read()
  // Another build may have other fields.
  return kept.build === APP_BUILD_VERSION && Date.now() < readNumber(kept.until) ? kept : {}
}

/**
 * For what people leave for another app: to fetch a code, to pay, to photograph a passport. Android may end this one
 * meanwhile: then `useReopenedForm` opens the page again, and `keptFields` fills it in, once.
 *
 * Pass undefined as long as nothing in the form comes from the user, and again when it is done or called off.
 */
export function useKeptForm(form: KeptForm | undefined): void {
  const id = useId()
  // A guest's form may still be there for a moment after they have signed in.
  const [session] = useState(getToken)
  const mayBeDone = form?.action?.busy || form?.action?.mayHaveGoneThrough
  useEffect(() => {
    openForms.set(id, form && !mayBeDone ? { ...form, session } : undefined)
    // In front, this forgets what the form began with. While the app is away, it keeps what changes: an upload may end.
    keep()
  })
  useEffect(() => () => void openForms.delete(id), [id])
}

/** What was kept of the form on this page, to begin with. */
export function keptFields(page: Href): ServerRecord | undefined {
  // What an open form has kept is for the next start, and not for a link that opens its page anew meanwhile.
  if (openForms.size) return undefined
  const kept = readKept()
  return kept.page === page ? asRecord(kept.fields) : undefined
}

/** How often a page is opened if its form never appears there: one that fails must not open at every start. */
const MOST_OPENINGS = 2

/** At the start of the app: opens the page of a kept form, unless a link has led elsewhere. */
export function useReopenedForm(): void {
  const address = usePathname()
  const { linkedAt: _, ...values } = useGlobalSearchParams()
  // Before any page is drawn: one that a link fills in takes nothing from what was kept.
  useState(() => {
    const page = JSON.stringify([readKept().page])
    if (Object.values(values).some((value) => !page.includes(String(value)))) entry.forget()
  })
  const open = useEffectEvent(() => {
    const kept = readKept()
    try {
      emptyPhotos(JSON.stringify(kept))
    } catch {
      // The next start tries again.
    }
    const opened = readNumber(kept.opened) + 1
    if (!kept.page || opened > MOST_OPENINGS) return entry.forget()
    if (address !== '/') return undefined
    entry.write({ ...kept, opened })
    return router.push(kept.page)
  })
  useEffect(() => {
    open()
    const changes = AppState.addEventListener('change', keep)
    return () => changes.remove()
  }, [])

  // Whoever goes on from that page, also before it has loaded, doesn't want it back.
  const before = useRef(address)
  useEffect(() => {
    if (before.current !== address && before.current !== '/') {
      entry.forget()
      // The next page may have come while the app is away, with a form of its own.
      keep()
    }
    before.current = address
  }, [address])
}
