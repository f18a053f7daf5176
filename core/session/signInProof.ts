import { asRecord, parseJson, readNumber, readText } from '#/core/answers/readAnswer'
import { secureStore } from '#/core/platform/secureStore'

const STORED = 'norvanta.signInProof'
/** Some people install the provider's app first. */
const KEPT_MS = 60 * 60_000

export interface SignInProof {
  /** Stays in the app until the code comes back. */
  verifier: string
  /** The verifier's digest, sent to the log-in page. */
  challenge: string
}

/**
 * Proves to the exchange that this phone has asked for a sign-in in the browser. Android may end the app behind the
 * browser, and people return to an older page of it: so the proof is stored, and serves until a session begins.
 */
export function readProof(): SignInProof | undefined {
  const { verifier, challenge, at } = asRecord(parseJson(secureStore.readNow(STORED) ?? ''))
  const isOld = Date.now() - readNumber(at) > KEPT_MS
  return isOld ? undefined : { verifier: readText(verifier), challenge: readText(challenge) }
}
export const keepProof = (proof: SignInProof): void =>
  secureStore.writeNow(STORED, JSON.stringify({ ...proof, at: Date.now() }))
/** At once: the same link may come again before a removal is done. */
export const forgetProof = (): void => secureStore.writeNow(STORED, '')
