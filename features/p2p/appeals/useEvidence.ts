import { useState } from 'react'
import { usePictureUpload, type UploadedPicture } from '#/core/files/usePictureUpload'
import { useTranslation } from '#/core/texts/i18n'
import { MAX_EVIDENCE } from './appealRecord'

/** The pictures of one appeal, or of one answer to it, until they are sent with it. */
export function useEvidence(anySize = false) {
  const { t } = useTranslation()
  const [items, setItems] = useState<UploadedPicture[]>([])
  const { upload, ...uploading } = usePictureUpload('appeal-evidence', {
    anySize,
    failureText: t('p2p.appealSection.uploadError'),
  })
  return {
    ...uploading,
    items,
    /** The pictures as requests carry them; undefined without any. */
    paths: items.map(({ path }) => path).join(',') || undefined,
    isFull: items.length >= MAX_EVIDENCE,
    add: () => upload((item) => setItems((now) => [...now, item])),
    remove: (item: UploadedPicture) => setItems((now) => now.filter((other) => other !== item)),
    clear: () => setItems([]),
  }
}
export type Evidence = ReturnType<typeof useEvidence>
