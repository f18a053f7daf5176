import { readPasskeyFailure, requireAnswer, type PasskeyAnswer } from './passkeyFailure'

export const passkeysAvailable = (): boolean => 'PublicKeyCredential' in window

/** The browser's prompt makes a passkey from the server's options. Throws a PasskeyFailure. */
export const createPasskey = (options: unknown): Promise<PasskeyAnswer> =>
  prompt(() =>
    navigator.credentials.create({
      publicKey: PublicKeyCredential.parseCreationOptionsFromJSON(
        options as PublicKeyCredentialCreationOptionsJSON,
      ),
    }),
  )

/** The browser's prompt signs the server's challenge with a passkey. Throws a PasskeyFailure. */
export const signWithPasskey = (options: unknown): Promise<PasskeyAnswer> =>
  prompt(() =>
    navigator.credentials.get({
      publicKey: PublicKeyCredential.parseRequestOptionsFromJSON(
        options as PublicKeyCredentialRequestOptionsJSON,
      ),
    }),
  )

async function prompt(ask: () => Promise<Credential | null>): Promise<PasskeyAnswer> {
  try {
    const credential = (await ask()) as PublicKeyCredential | null
    return requireAnswer(credential?.toJSON())
  } catch (error) {
    throw error instanceof DOMException ? readPasskeyFailure(`${error.name}: ${error.message}`) : error
  }
}
