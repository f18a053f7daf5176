/*
 * Turns what a picker returns into a file with a fitting name and type, and decides whether it may
 * be sent. The validators share one check: the upload path selects the public or the private
 * rules, and ticket attachments have their own. The ticket functions check a file as they build it
 * and return a text key on refusal. A P2P photo is checked only for its type here; apiUpload
 * applies the rules of the path later.
 */
import type { PickedDocument, PickedPhoto } from '#/core/platform/filePicker'
import type { TextKey } from '#/core/texts/i18n'
import type { PrivateFileRef } from './privateFiles'

export interface UploadFile {
  uri: string
  name: string
  type?: string | undefined
  /** Bytes; not every picker knows. */
  size?: number | undefined
}

interface Rules {
  extensions: string[]
  types: string[]
  maxBytes: number
}

export const IMAGE_UPLOAD_PATH = '/uc/upload/local/image'
/** For files of private records, such as tickets and chats: they can't be read without a session. */
export const P2P_UPLOAD_PATH = '/uc/upload/private/upload'

export const IMAGE_UPLOAD_EXTENSIONS = ['.jpg', '.jpeg', '.png', '.gif', '.webp']
export const IMAGE_UPLOAD_MIME_TYPES = ['image/jpeg', 'image/jpg', 'image/png', 'image/gif', 'image/webp']
export const IMAGE_UPLOAD_MAX_BYTES = 5_242_880
export const PRIVATE_UPLOAD_EXTENSIONS = [...IMAGE_UPLOAD_EXTENSIONS, '.pdf']
export const PRIVATE_UPLOAD_MIME_TYPES = [...IMAGE_UPLOAD_MIME_TYPES, 'application/pdf']
export const PRIVATE_UPLOAD_MAX_BYTES = 10_485_760
export const TICKET_ATTACHMENT_EXTENSIONS = ['.jpg', '.jpeg', '.png', '.webp', '.pdf']
export const TICKET_ATTACHMENT_MIME_TYPES = [
  'image/jpeg',
  'image/jpg',
  'image/png',
  'image/webp',
  'application/pdf',
]
/** Photos for P2P and feedback, below what the private path itself takes. */
export const P2P_MAX_IMAGE_BYTES = 5_242_880

const publicRules: Rules = {
  extensions: IMAGE_UPLOAD_EXTENSIONS,
  types: IMAGE_UPLOAD_MIME_TYPES,
  maxBytes: IMAGE_UPLOAD_MAX_BYTES,
}
const privateRules: Rules = {
  extensions: PRIVATE_UPLOAD_EXTENSIONS,
  types: PRIVATE_UPLOAD_MIME_TYPES,
  maxBytes: PRIVATE_UPLOAD_MAX_BYTES,
}
const ticketRules: Rules = {
  extensions: TICKET_ATTACHMENT_EXTENSIONS,
  types: TICKET_ATTACHMENT_MIME_TYPES,
  maxBytes: PRIVATE_UPLOAD_MAX_BYTES,
}

/**
 * The path alone decides this. A private one allows PDFs and 10 MB, and apiUpload picks the
 * wording of a refusal by it, too.
 */
export const isPrivateUpload = (path: string): boolean => path.includes('/upload/private/')

export type UploadProblem = 'invalidType' | 'tooLarge'

/** A file that the server would refuse is refused here, before megabytes travel. */
export const validateMobileUpload = (
  file: UploadFile | null | undefined,
  path = IMAGE_UPLOAD_PATH,
): UploadProblem | undefined => check(file, isPrivateUpload(path) ? privateRules : publicRules)

export const validateTicketAttachment = (file: UploadFile | null | undefined): UploadProblem | undefined =>
  check(file, ticketRules)

function check(file: UploadFile | null | undefined, rules: Rules): UploadProblem | undefined {
  const name = plain(file?.name)
  const dot = name.lastIndexOf('.')
  // The last dot counts: "Scan.v2.PDF" gives ".pdf". Without a dot the index is -1, and for ".jpg"
  // it is 0; both are refused.
  if (!file || dot < 1 || !rules.extensions.includes(name.slice(dot))) return 'invalidType'
  const type = plain(file.type)
  if (type && !rules.types.includes(type)) return 'invalidType'
  // An unknown size passes, as a missing type did above. The limit itself is allowed: a public
  // image may have 5,242,880 bytes, but not one more.
  return typeof file.size === 'number' && file.size > rules.maxBytes ? 'tooLarge' : undefined
}

const plain = (text: unknown) => (typeof text === 'string' ? text.trim().toLowerCase() : '')

export type TicketUpload = { ok: true; file: UploadFile } | { ok: false; errorKey: TextKey }

const ticketProblems: Record<UploadProblem, TextKey> = {
  invalidType: 'account.support.detail.invalidTicketFileType',
  tooLarge: 'account.support.detail.ticketFileTooLarge',
}

function forTicket(file: UploadFile): TicketUpload {
  const problem = validateTicketAttachment(file)
  return problem ? { ok: false, errorKey: ticketProblems[problem] } : { ok: true, file }
}

export function prepareTicketImageUpload(photo: PickedPhoto, baseName: string): TicketUpload {
  const file = named(photo, baseName)
  // The ticket rules also take PDFs. A photo reported as application/pdf would be named .jpg and
  // pass them, so types other than images stop here.
  return file.type.startsWith('image/')
    ? forTicket(file)
    : { ok: false, errorKey: ticketProblems.invalidType }
}

/**
 * A name that doesn't end in .pdf is replaced, since check goes by the extension. A reported type
 * is kept, so one outside the ticket list is still refused.
 */
export function prepareTicketPdfUpload({ uri, name, mimeType, size }: PickedDocument): TicketUpload {
  return forTicket({
    uri,
    name: name && /\.pdf$/i.test(name) ? name : 'attachment.pdf',
    type: mimeType || 'application/pdf',
    size: size ?? undefined,
  })
}

export function prepareP2PImageUpload(photo: PickedPhoto, baseName: string): UploadFile {
  const file = named(photo, baseName)
  // HEIC photos end here: they are named .jpg but keep the type image/heic. pickAndUploadP2PImage
  // calls this before it shows the photo, so a refused one gets no preview.
  if (!IMAGE_UPLOAD_MIME_TYPES.includes(file.type)) throw new Error(refusalWords.invalidType.public)
  return file
}

/** Phones name photos in ways that servers refuse; this name says what the file is. */
function named({ uri, mimeType, fileSize }: PickedPhoto, baseName: string): UploadFile & { type: string } {
  // Only null or undefined counts as JPEG. An empty type stays empty, and both callers refuse it.
  const given = plain(mimeType ?? 'image/jpeg')
  const extension = /^image\/(png|webp|gif)$/.exec(given)?.[1] ?? 'jpg'
  const type = given === 'image/jpg' ? 'image/jpeg' : given
  return { uri, name: `${baseName}.${extension}`, type, size: fileSize ?? undefined }
}

export const refusalWords = {
  invalidType: {
    public: 'Unsupported file type. Allowed: JPG, PNG, GIF, WEBP.',
    private: 'Unsupported file type. Allowed: JPG, PNG, GIF, WEBP, PDF.',
  },
  tooLarge: {
    public: 'File too large (maximum 5 MB).',
    private: 'File too large (maximum 10 MB).',
  },
}

export type AttachmentKind = 'image' | 'pdf' | 'file'

export function attachmentKind({ type, name }: Partial<UploadFile>): AttachmentKind {
  // Wider than the upload rules, which take no HEIC. Type or name is enough, and images go first:
  // application/pdf with the name "scan.jpg" is an image.
  if (plain(type).startsWith('image/') || /\.(jpe?g|png|webp|gif|heic)$/.test(plain(name))) return 'image'
  return plain(type) === 'application/pdf' || plain(name).endsWith('.pdf') ? 'pdf' : 'file'
}

/** Empty when the size is not known. */
export function fileSizeLabel(bytes: number | null | undefined): string {
  if (!bytes || !Number.isFinite(bytes) || bytes < 0) return ''
  // Small files never read 0 KB: 200 bytes give 1 KB, and 1,536 give 2 KB.
  if (bytes < 1_048_576) return `${Math.max(1, Math.round(bytes / 1024))} KB`
  return `${(Math.round((bytes / 1_048_576) * 10) / 10).toFixed(1)} MB`
}

export function feedbackScreenshotRef(row: {
  id?: unknown
  screenshotUrl?: unknown
}): PrivateFileRef | undefined {
  const legacy = typeof row.screenshotUrl === 'string' ? row.screenshotUrl.trim() : ''
  // Ids may come as text: "12" gives 12. Null and '' become 0, which is refused below.
  const rowId = Number(row.id)
  return legacy && Number.isInteger(rowId) && rowId > 0 ? { cls: 'feedback', rowId, legacy } : undefined
}
