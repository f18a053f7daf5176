import { create, get, isSupported } from 'react-native-passkeys'
import { readPasskeyFailure, requireAnswer, type PasskeyAnswer } from './passkeyFailure'
import { unlocked } from './unlocked'

export const passkeysAvailable = (): boolean => isSupported()

/** The system's prompt makes a passkey from the server's options. Throws a PasskeyFailure. */
export const createPasskey = (options: unknown): Promise<PasskeyAnswer> =>
  prompt(() => create(options as Parameters<typeof create>[0]))

/** The system's prompt signs the server's challenge with a passkey. Throws a PasskeyFailure. */
export const signWithPasskey = (options: unknown): Promise<PasskeyAnswer> =>
  prompt(() => get(options as Parameters<typeof get>[0]))

async function prompt(ask: () => Promise<unknown>): Promise<PasskeyAnswer> {
  // Without the app in front, Android shows no prompt, and may never answer.
  await unlocked.wait()
  const answer = await ask().catch((error: unknown) => {
    throw readPasskeyFailure(error instanceof Error ? error.message : String(error))
  })
  return requireAnswer(answer)
}
