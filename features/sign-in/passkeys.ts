import { queryOptions } from '@tanstack/react-query'
import { asRecord, entryOf, needList, readText } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { createPasskey, passkeysAvailable, signWithPasskey } from '#/core/platform/passkeys'
import type { TFunction, TextKey } from '#/core/texts/i18n'

export interface PasskeyRecord {
  id: string
  label: string
  /** As the exchange sends it, for `fmtMoment`. */
  createdAt: unknown
}

/** Whether this phone can hold passkeys at all. */
export function passkeysSupported(): boolean {
  try {
    return passkeysAvailable()
  } catch {
    return false
  }
}

/** Whether the exchange takes passkeys at the moment. */
export const passkeysEnabled = async (): Promise<boolean> => Boolean(await apiGet('/uc/webauthn/enabled'))
export const passkeysEnabledQuery = queryOptions({
  queryKey: ['sign-in', 'passkeys-enabled'],
  queryFn: passkeysEnabled,
})

export async function listPasskeys(): Promise<PasskeyRecord[]> {
  const list = needList(await apiGet('/uc/webauthn/list'))
  return list.map(({ id, label, createdAt }) => ({ id: readText(id), label: readText(label), createdAt }))
}

export const deletePasskey = (id: string): Promise<unknown> =>
  apiGet(`/uc/webauthn/delete/${encodeURIComponent(id)}`, { method: 'DELETE' })

/** Makes a passkey for the signed-in user on this phone. */
export async function registerPasskey(label?: string): Promise<void> {
  requireSupport()
  const created = await createPasskey(await apiPost('/uc/webauthn/register-begin'))
  const { attestationObject, clientDataJSON, transports } = created.response ?? {}
  await apiPost('/uc/webauthn/register-finish', {
    credentialId: created.id ?? created.rawId,
    attestationObject,
    clientDataJSON,
    transports: (Array.isArray(transports) && transports.join(',')) || undefined,
    label: label || undefined,
  })
}

/** Signs in; the answer carries the session token. Without an e-mail, the phone offers all passkeys that it holds. */
export async function authenticatePasskey(email = ''): Promise<unknown> {
  requireSupport()
  const options = await apiPost(
    '/uc/webauthn/authenticate-begin',
    { identifier: email.trim() || undefined },
    { skipAuth: true },
  )
  const assertion = await signWithPasskey(options)
  const { userHandle, authenticatorData, clientDataJSON, signature } = assertion.response ?? {}
  return apiPost(
    '/uc/webauthn/authenticate-finish',
    {
      credentialId: assertion.id ?? assertion.rawId,
      userHandle: userHandle || '',
      authenticatorData,
      clientDataJSON,
      signature,
      challengeId: asRecord(options).challengeId || undefined,
    },
    { skipAuth: true },
  )
}

function requireSupport(): void {
  if (!passkeysSupported()) throw new Error('This device does not support passkeys.')
}

/** True when the user closed the system's prompt: no error is shown then. */
export function isPasskeyCancellation(failure: unknown): boolean {
  const { error, message, code } = asRecord(failure)
  return /cancel|notallowed|aborted/i.test([error, message, code].join(' '))
}

const textOfKind: Record<string, TextKey> = {
  NoCredentials: 'mobile.passkeys.errNoCredential',
  NoCreateOption: 'mobile.passkeys.errNoProvider',
  CredentialAlreadyExists: 'mobile.passkeys.errExists',
  NotSupported: 'account.passkeys.unsupported',
  TimedOut: 'mobile.passkeys.errTimeout',
}

export function passkeyErrorMessage(failure: unknown, t: TFunction, fallback: string): string {
  const { error, message, code } = asRecord(failure)
  const kind = [error, code].find((part) => typeof part === 'string') ?? ''
  const words = typeof message === 'string' ? message.trim() : ''

  const known = entryOf(textOfKind, kind)
  if (known) return t(known)
  if (kind === 'BadConfiguration' || /rp id|cannot be validated/i.test(`${kind} ${words}`))
    return t('mobile.passkeys.errDomain', { code: kind || 'BadConfiguration' })
  // Ends with the kind of failure, which users can tell our support.
  return !kind || words.includes(kind) ? words || fallback : `${words || fallback} (${kind})`
}
