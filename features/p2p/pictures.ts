import { useRef, useState } from 'react'
import { ImageTooLargeError, pickAndUploadP2PImage } from '#/core/files/upload'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { MAX_EVIDENCE } from './appealRecord'

/** A picture that the exchange has, and that nothing names yet. */
export interface EvidenceItem {
  path: string
  /** Where this phone keeps it, to show it. */
  localUri: string
}

export const uploadProblem = (failure: unknown, fallback: string, t: TFunction): string =>
  failure instanceof ImageTooLargeError
    ? t('mobile.p2pOrder.imageTooLarge')
    : (failure instanceof Error && failure.message) || fallback

/** Lets the user choose one picture at a time, and sends it at once. `take` gets it; nothing comes when they cancel. */
export function usePictureUpload(fileName: string, failed: string, uploadPath?: string) {
  const { t } = useTranslation()
  const running = useRef(false)
  const [busy, setBusy] = useState(false)
  const [problem, setProblem] = useState('')

  async function upload(take: (item: EvidenceItem) => void): Promise<void> {
    // A double tap would open the phone's picker twice.
    if (running.current) return
    running.current = true
    setBusy(true)
    setProblem('')
    try {
      const item = await pickAndUploadP2PImage(fileName, uploadPath)
      if (item) take(item)
    } catch (failure) {
      setProblem(uploadProblem(failure, failed, t))
    }
    running.current = false
    setBusy(false)
  }
  return {
    busy,
    problem,
    clearProblem: () => setProblem(''),
    upload: (take: (item: EvidenceItem) => void) => void upload(take),
  }
}

/** The pictures of one appeal, or of one answer to it, until they are sent with it. */
export function useEvidence() {
  const { t } = useTranslation()
  const [items, setItems] = useState<EvidenceItem[]>([])
  const { upload, ...uploading } = usePictureUpload('appeal-evidence', t('p2p.appealSection.uploadError'))
  return {
    ...uploading,
    items,
    isFull: items.length >= MAX_EVIDENCE,
    add: () => upload((item) => setItems((now) => [...now, item])),
    remove: (item: EvidenceItem) => setItems((now) => now.filter((other) => other !== item)),
    /** Those that were sent. What was chosen since is for the next time. */
    forget: (paths: readonly string[]) => setItems((now) => now.filter(({ path }) => !paths.includes(path))),
  }
}
export type Evidence = ReturnType<typeof useEvidence>
