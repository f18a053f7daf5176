import { PRIVATE_UPLOAD_MAX_BYTES, type UploadFile } from '#/core/files/uploadRules'
import { pickPdf, pickPhoto } from '#/core/platform/filePicker'

/** A photo or a PDF that the user has chosen. */
export interface ChosenDocument extends UploadFile {
  /** The PDF's own name, which is shown. It is uploaded under another. */
  pdfName?: string
}

export async function choosePhoto(name: string): Promise<ChosenDocument | undefined> {
  const photo = await pickPhoto()
  if (!photo) return undefined
  const type = photo.mimeType || 'image/jpeg'
  const ending = /^image\/(png|webp)$/.exec(type)?.[1]
  return {
    uri: photo.uri,
    name: `${name}.${ending ?? 'jpg'}`,
    type: ending ? type : 'image/jpeg',
    size: photo.fileSize ?? undefined,
  }
}

export async function choosePdf(name: string): Promise<ChosenDocument | undefined> {
  const document = await pickPdf()
  return (
    document && {
      uri: document.uri,
      name: `${name}.pdf`,
      type: 'application/pdf',
      size: document.size ?? undefined,
      pdfName: document.name || 'document.pdf',
    }
  )
}

export const isTooLarge = ({ size = 0 }: UploadFile): boolean => size > PRIVATE_UPLOAD_MAX_BYTES
