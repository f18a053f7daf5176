export const EMAIL_PATTERN = /^[^\s@]+@[^\s@]+\.[^\s@]+$/
export const isEmail = (typed: string): boolean => EMAIL_PATTERN.test(typed.trim())

const CODE_LENGTH = 6
/** Codes are pasted with blanks and dashes. */
export const readCode = (typed: string): string => typed.replace(/\D/g, '').slice(0, CODE_LENGTH)
export const isWholeCode = (code: string): boolean => code.length === CODE_LENGTH
