import { parseJson } from '#/core/answers/readAnswer'
import { handleAuthExpiry } from '#/core/api/authExpiry'
import {
  ApiError,
  asEnvelope,
  holdSession,
  isSuccess,
  refusalOf,
  sessionRefusal,
  type ApiEnvelope,
} from '#/core/api/client'
import { urlOf } from '#/core/api/config'
import { APP_HEADERS, RequestFailure, send, sessionHeader } from '#/core/api/send'
import { getToken } from '#/core/api/token'
import { pickPhoto } from '#/core/platform/filePicker'
import { appendFile } from '#/core/platform/formFile'
import {
  IMAGE_UPLOAD_PATH,
  P2P_MAX_IMAGE_BYTES,
  P2P_UPLOAD_PATH,
  isPrivateUpload,
  prepareP2PImageUpload,
  refusalWords,
  validateMobileUpload,
  type UploadFile,
} from './uploadRules'

/** Half a minute for the answer, and a second more for every 5 kB. */
const uploadTimeout = (bytes: number): number => 1000 * (30 + Math.floor(bytes / 5000))

let previous: Promise<unknown> = Promise.resolve()

/** Files leave one after the other: on a slow line, several at once would all come late, and orders beside them, too. */
function inTurn<Answer>(upload: () => Promise<Answer>): Promise<Answer> {
  const sent = previous.then(upload)
  previous = sent.catch(() => undefined)
  return sent
}

/** Sends one file, once, and gives the path under which the server keeps it. */
export async function apiUpload(file: UploadFile, path = IMAGE_UPLOAD_PATH): Promise<string> {
  const problem = validateMobileUpload(file, path)
  if (problem) throw new ApiError(refusalWords[problem][isPrivateUpload(path) ? 'private' : 'public'], 400)

  const needSameSession = holdSession(Infinity)
  const body = new FormData()
  const part = { uri: file.uri, name: file.name || 'upload.jpg', type: file.type || 'image/jpeg' }
  // A file out of a cloud may take minutes, or be gone by now.
  const size = await appendFile(body, 'file', part).catch(() => {
    throw new ApiError('Upload failed', 400)
  })

  const token = getToken()
  const address = urlOf(path)
  const headers = { ...APP_HEADERS, ...sessionHeader(address, token) }
  const read = async (answer: Response) => ({ status: answer.status, text: await answer.text() })
  const { status, text } = await inTurn(() => {
    needSameSession()
    return send(address, { method: 'POST', headers, body }, uploadTimeout(size), read).catch(refuse)
  })
  const envelope = readEnvelope(status, text)
  if (envelope.code === 4000 || status === 401)
    throw sessionRefusal(await handleAuthExpiry(path, status, envelope.code, token), status)
  needSameSession()
  // Only text will do: forms go on with it as the address of a picture.
  if (isSuccess(envelope) && typeof envelope.data === 'string' && envelope.data !== '') return envelope.data
  throw new ApiError(refusalOf(envelope) || 'Upload failed', envelope.code, status)
}

function refuse(failure: unknown): never {
  throw new ApiError(failure instanceof RequestFailure ? failure.message : 'Network error', -1)
}

function readEnvelope(status: number, text: string): ApiEnvelope {
  const body = parseJson(text)
  if (body === undefined) throw new ApiError(`Upload failed (${status})`, -1, status)
  return asEnvelope(body)
}

/** An error type of its own, so that callers can word it themselves. */
export class ImageTooLargeError extends Error {
  constructor() {
    super('too large')
  }
}

/**
 * Lets the user choose a photo, shows it, and sends it. Nothing comes back when the user cancels. With `anySize` only the
 * server judges how large it may be.
 */
export async function pickAndUploadP2PImage(
  baseName: string,
  uploadPath = P2P_UPLOAD_PATH,
  show: (localUri: string) => void = () => {},
  anySize = false,
): Promise<{ path: string; localUri: string } | undefined> {
  const picked = await pickPhoto()
  if (!picked) return undefined
  const photo = anySize ? { ...picked, fileSize: undefined } : picked
  if (photo.fileSize && photo.fileSize > P2P_MAX_IMAGE_BYTES) throw new ImageTooLargeError()
  const file = prepareP2PImageUpload(photo, baseName)
  show(photo.uri)
  const path = await apiUpload(file, uploadPath)
  return { path, localUri: photo.uri }
}
