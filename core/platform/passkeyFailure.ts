/** What an answer of the system's passkey prompt holds; every value is base64url text. */
export interface PasskeyAnswer {
  id?: string
  rawId?: string
  response?: Record<string, unknown>
}

/** Why the system's passkey prompt gave nothing. `error` is one of the kinds below, or the system's own word. */
export class PasskeyFailure extends Error {
  readonly error: string
  constructor(error: string, message = '') {
    super(message)
    this.name = 'PasskeyFailure'
    this.error = error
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
  const text = words.replace(/^DomError: /, '').trim()
  const [, name = '', message = ''] = /^([\w.$]+)(?:(?:: | - )(.*))?$/s.exec(text) ?? ['', '', text]
  const known = kinds.find(([pattern]) => pattern.test(text))?.[1]
  return new PasskeyFailure(known ?? name.split('.').at(-1) ?? '', message.trim())
}

/** Some systems end the prompt without an answer and without an error. */
export function requireAnswer(answer: unknown): PasskeyAnswer {
  if (!answer) throw new PasskeyFailure('Interrupted')
  return answer
}
