import {
  CryptoDigestAlgorithm,
  CryptoEncoding,
  digestStringAsync,
  getRandomValues,
  randomUUID,
} from 'expo-crypto'

/** From the system's secure source. (expo-crypto's own getRandomBytes falls back to Math.random in development.) */
export const randomBytes = (count: number): Uint8Array => getRandomValues(new Uint8Array(count))

/** A random UUID, for request ids and the like. */
export const randomId = (): string => randomUUID()

/** The SHA-256 digest of a text. */
export const sha256 = (text: string, encoding: 'hex' | 'base64' = 'hex'): Promise<string> =>
  digestStringAsync(CryptoDigestAlgorithm.SHA256, text, {
    encoding: encoding === 'hex' ? CryptoEncoding.HEX : CryptoEncoding.BASE64,
  })
