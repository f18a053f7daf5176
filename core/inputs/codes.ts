export const EMAIL_PATTERN = /^[^\s@]+@[^\s@]+\.[^\s@]+$/
export const isEmail = (typed: string): boolean => EMAIL_PATTERN.test(typed.trim())

const CODE_LENGTH = 6
/** Codes are pasted with blanks and dashes, or with the message around them: "Your 2FA code is 123 456". */
export const readCode = (typed: string): string =>
  (/(?<!\d)\d{3}[\s-]?\d{3}(?!\d)/.exec(typed)?.[0] ?? typed).replace(/\D/g, '').slice(0, CODE_LENGTH)
export const isWholeCode = (code: string): boolean => code.length === CODE_LENGTH
