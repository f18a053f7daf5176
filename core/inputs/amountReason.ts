import { readAmount } from '#/core/format/amount'
import type { TFunction } from '#/core/texts/i18n'

/** A comma that stands where only a decimal sign can: "0,5", "60,00". */
export const hasDecimalComma = (typed: string): boolean =>
  typed.includes(',') && readAmount(typed) === undefined

/**
 * Why a typed amount is none: every form says this when `readAmount` finds nothing. Whoever wrote a comma learns how to
 * write it, everybody else reads the form's own words.
 */
export const amountReason = (typed: string, otherwise: string, t: TFunction): string =>
  hasDecimalComma(typed) ? t('common.usePointForDecimals') : otherwise
