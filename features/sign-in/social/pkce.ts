import { randomBytes, sha256 } from '#/core/platform/random'
import type { SignInProof } from '#/core/session/signInProof'

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_'

/** The proof that whoever trades a sign-in code for a session is the one who asked for it. */
export async function createPkcePair(): Promise<SignInProof> {
  const verifier = toBase64Url(randomBytes(32))
  return { verifier, challenge: await challengeOf(verifier) }
}

export const challengeOf = async (verifier: string): Promise<string> =>
  base64ToBase64Url(await sha256(verifier, 'base64'))

/** The text has no "=" at the end. */
export function toBase64Url(bytes: Uint8Array): string {
  let text = ''
  for (let start = 0; start < bytes.length; start += 3) {
    const [first = 0, second = 0, third = 0] = bytes.subarray(start, start + 3)
    const group = (first << 16) | (second << 8) | third
    const digits = Math.min(bytes.length - start, 3) + 1
    for (let digit = 0; digit < digits; digit++) text += ALPHABET[(group >> (18 - 6 * digit)) & 63]
  }
  return text
}

export const base64ToBase64Url = (base64: string): string =>
  base64.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')
