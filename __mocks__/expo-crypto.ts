import { createHash, randomFillSync, randomUUID as uuid } from 'node:crypto'

// Tests have no phone: Node's own cryptography stands in for it, so that digests and randomness are real.
export const CryptoDigestAlgorithm = { SHA256: 'SHA-256' }
export const CryptoEncoding = { HEX: 'hex', BASE64: 'base64' } as const

export const getRandomValues = <T extends Uint8Array>(array: T): T => randomFillSync(array)
export const randomUUID = (): string => uuid()
export const digestStringAsync = async (
  _algorithm: string,
  text: string,
  { encoding }: { encoding: 'hex' | 'base64' },
): Promise<string> => createHash('sha256').update(text).digest(encoding)
