import { difference } from './numberRules'

export const EMAIL_PATTERN = /^[^\s@]+@[^\s@]+\.[^\s@]+$/
export const isEmail = (typed: string): boolean => EMAIL_PATTERN.test(typed.trim())

const CODE_LENGTH = 6
/** Codes are pasted with blanks and dashes, or with the message around them: "Your 2FA code is 123 456". */
const codeIn = (typed: string): string =>
  (/(?<!\d)\d{3}[\s-]?\d{3}(?!\d)/.exec(typed)?.[0] ?? typed).replace(/\D/g, '').slice(0, CODE_LENGTH)
/** What a field for a code holds after something was typed or pasted into it. */
export const readCode = (typed: string, before = ''): string => retyped(codeIn, CODE_LENGTH, typed, before)
export const isWholeCode = (code: string): boolean => code.length === CODE_LENGTH

/**
 * Android pastes a new code beside the old one, which it is meant to replace. A full field takes no further digit: that
 * would push out the last one.
 */
export function retyped(read: (text: string) => string, length: number, typed: string, before: string) {
  const old = read(before)
  const isFull = old.length === length
  const { added, size } = difference(before, typed)
  const isBeside = typed.startsWith(before) || (isFull && typed.endsWith(before))
  if (!isBeside && !(isFull && size === added.length)) return read(typed)
  const pasted = read(isBeside ? typed.replace(before, '') : added)
  return pasted.length === length ? pasted : isFull ? old : read(typed)
}
