/*
 * Asks for the kind of file, opens the matching picker and checks what was picked. The dialog's
 * answer is a function, not a file, so the picker runs after the choice and its failures are
 * handled in one place.
 */
import { prepareTicketImageUpload, prepareTicketPdfUpload, type UploadFile } from '#/core/files/uploadRules'
import { showAlert } from '#/core/overlays/alert'
import { pickPdf, pickPhoto } from '#/core/platform/filePicker'
import type { TFunction } from '#/core/texts/i18n'

/** Lets the user pick a photo or a PDF. Undefined when they cancel; throws, with a text to show, for other files. */
export async function pickAttachment(photoName: string, t: TFunction): Promise<UploadFile | undefined> {
  const pick = await askKind(photoName, t)
  // A rejection, whatever its cause, becomes one text about the file type. A file that is refused
  // by the checks doesn't reject: it comes back with ok false and gets its own text below.
  const upload = await pick().catch(() => {
    throw new Error(t('account.support.detail.invalidTicketFileType'))
  })
  if (upload && !upload.ok) throw new Error(t(upload.errorKey))
  return upload?.file
}

const photo = (name: string) => async () => {
  const picked = await pickPhoto()
  return picked && prepareTicketImageUpload(picked, name)
}
const pdf = async () => {
  const picked = await pickPdf()
  return picked && prepareTicketPdfUpload(picked)
}

type PickFile = ReturnType<typeof photo>

/**
 * Cancelling resolves too, with a picker that yields undefined; otherwise the caller would wait
 * forever.
 */
const askKind = (photoName: string, t: TFunction) =>
  new Promise<PickFile>((choose) => {
    showAlert(t('account.support.attachment'), t('account.support.ticketAttachmentHint'), [
      { text: t('mobile.kyc.uploadPhoto'), onPress: () => choose(photo(photoName)) },
      { text: t('mobile.kyc.uploadPdf'), onPress: () => choose(pdf) },
      { text: t('common.cancel'), style: 'cancel', onPress: () => choose(() => Promise.resolve(undefined)) },
    ])
  })
