import { useRef, useState } from 'react'
import { asRecord } from '#/core/answers/readAnswer'
import { apiUpload } from '#/core/files/upload'
import { P2P_UPLOAD_PATH } from '#/core/files/uploadRules'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useTranslation } from '#/core/texts/i18n'
import { isTooLarge, type ChosenDocument } from './documents'

/** The place of one document in a form. */
export interface KycUploadSlot {
  /** The path on the exchange; empty until it is uploaded. */
  serverPath: string
  localUri: string
  pdfName?: string
  uploading: boolean
}
const empty: KycUploadSlot = { serverPath: '', localUri: '', uploading: false }

export const IDENTITY_PAGE = '/profile/kyc'

/**
 * Documents that are uploaded as soon as they are chosen, several at a time. The form then sends only their paths. What
 * was `typed` beside them is kept with them while people are in another app.
 */
export function useDocuments<Key extends string>(keys: readonly Key[], typed: object = {}) {
  const { t } = useTranslation()
  const [slots, setSlots] = useState(
    () => asRecord(keptFields(IDENTITY_PAGE)?.slots) as Partial<Record<Key, KycUploadSlot>>,
  )
  const [problem, setProblem] = useState('')
  const picking = useRef(false)
  const slot = (key: Key): KycUploadSlot => slots[key] ?? empty
  const change = (key: Key, part: Partial<KycUploadSlot>) =>
    setSlots((now) => ({ ...now, [key]: { ...(now[key] ?? empty), ...part } }))
  const uploaded = Object.fromEntries(keys.map((key) => [key, { ...slot(key), uploading: false }]))
  const isBegun = Object.keys({ ...typed, ...slots }).length > 0
  useKeptForm(isBegun ? { page: IDENTITY_PAGE, fields: { typed, slots: uploaded } } : undefined)

  async function choose(key: Key, pick: () => Promise<ChosenDocument | undefined>): Promise<void> {
    // A double tap would open the phone's picker twice.
    if (picking.current) return
    picking.current = true
    setProblem('')
    // The form is kept from now on: Android may end the app while its picker is open.
    change(key, {})
    try {
      const file = await pick().finally(() => (picking.current = false))
      if (!file) return
      if (isTooLarge(file)) return setProblem(t('auth.l3Upload.errors.fileTooLarge'))
      change(key, { uploading: true })
      const serverPath = await apiUpload(file, P2P_UPLOAD_PATH)
      change(key, { serverPath, localUri: file.uri, pdfName: file.pdfName })
    } catch (failure) {
      setProblem((failure as Error).message || t('auth.l3Upload.errors.uploadFailedRetry'))
    }
    change(key, { uploading: false })
  }

  return {
    slot,
    problem,
    clearProblem: () => setProblem(''),
    uploading: keys.some((key) => slot(key).uploading),
    choose: (key: Key, pick: () => Promise<ChosenDocument | undefined>) => void choose(key, pick),
    remove: (key: Key) => setSlots((now) => ({ ...now, [key]: empty })),
  }
}
