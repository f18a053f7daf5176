/** What an answer of the system's passkey prompt holds; binary values are base64url text. */
export interface PasskeyAnswer {
  id?: string
  rawId?: string
  response?: Record<string, unknown>
}

/**
 * The system's passkey prompt gave nothing. `error` names the reason, such as "UserCancelled", or is empty. What the
 * system itself writes is for developers, and stays out.
 */
export class PasskeyFailure extends Error {
  constructor(readonly error: string) {
    super()
  }
}

// Phones and browsers word the same failure differently; the first pattern that fits names it.
const kinds: [RegExp, string][] = [
  [/cancel/i, 'UserCancelled'],
  [/NotAllowed/i, 'NotAllowed'],
  [/abort/i, 'Aborted'],
  [/NoCredential/i, 'NoCredentials'],
  [/NoCreateOption|NotConfigured|ProviderConfiguration/i, 'NoCreateOption'],
  [/InvalidState/i, 'CredentialAlreadyExists'],
  [/NotSupported|Unsupported/i, 'NotSupported'],
  [/Timeout|timed out/i, 'TimedOut'],
  [/SecurityError|rp id|cannot be validated/i, 'BadConfiguration'],
]

/** Reads the system's words, such as "UserCancelled", "DomError: DataError - text" or "SecurityError: text". */
export function readPasskeyFailure(words: string): PasskeyFailure {
  const known = kinds.find(([pattern]) => pattern.test(words))?.[1]
  const name = /^(?:DomError: )?(?:[\w$]+\.)*([\w$]+)(?:: | - |$)/.exec(words.trim())?.[1]
  return new PasskeyFailure(known ?? name ?? '')
}

/** Some systems end the prompt without an answer and without an error. */
export function requireAnswer(answer: unknown): PasskeyAnswer {
  if (!answer) throw new PasskeyFailure('Interrupted')
  return answer
}
