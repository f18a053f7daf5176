import { useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { ImageTooLargeError, pickAndUploadP2PImage } from './upload'

/** A picture that was uploaded, and that no record names yet. */
export interface UploadedPicture {
  path: string
  /** Where this phone keeps it, to show it. */
  localUri: string
}

export const uploadProblem = (
  failure: unknown,
  failed: string,
  t: TFunction,
  tooLarge = t('mobile.p2pOrder.imageTooLarge'),
): string =>
  failure instanceof ImageTooLargeError ? tooLarge : (failure instanceof Error && failure.message) || failed

interface PictureUpload {
  /** What is said when nobody gave a reason. */
  failureText: string
  /** The form's own words for a picture that is too large. */
  tooLarge?: string
  uploadPath?: string
  /** Takes pictures above 5 MB, too. */
  anySize?: boolean
}

/** Lets the user choose one picture at a time, and sends it at once. `take` gets it; nothing comes when they cancel. */
export function usePictureUpload(fileName: string, options: PictureUpload) {
  const { failureText, tooLarge, uploadPath, anySize } = options
  const { t } = useTranslation()
  // A double tap would open the phone's picker twice.
  const { busy, run } = useTask()
  const [problem, setProblem] = useState('')
  const [preview, setPreview] = useState('')

  async function upload(take: (picture: UploadedPicture) => void): Promise<void> {
    setProblem('')
    try {
      const picture = await pickAndUploadP2PImage(fileName, uploadPath, setPreview, anySize)
      if (picture) take(picture)
    } catch (failure) {
      setPreview('')
      setProblem(uploadProblem(failure, failureText, t, tooLarge))
    }
  }
  return {
    busy,
    problem,
    clearProblem: () => setProblem(''),
    /** Where this phone keeps the picture chosen last, also while it is being sent. */
    preview,
    clearPreview: () => setPreview(''),
    upload: (take: (picture: UploadedPicture) => void) => void run(() => upload(take)),
  }
}
