import { plain, readAmount } from '#/core/format/amount'
import type { TFunction } from '#/core/texts/i18n'
import { isInDoubt, withoutDoubt } from './numberRules'

/** What is wrong with the way an amount is written; nothing where the form's own words say enough. */
export function writingProblem(typed: string, t: TFunction): string | undefined {
  // "12,00" is twelve, or what is left of 12,500.
  if (isInDoubt(typed) || (/^[1-9]\d*,\d+$/.test(typed) && !readAmount(typed))) {
    const text = withoutDoubt(typed).replace(',', '.')
    const decimals = text.endsWith('0') ? plain(text) : `${text}0`
    return t('common.whichAmount', { thousands: text.replace('.', ''), decimals })
  }
  // Only what looks like "0,5", "1.2.3", "60k" or "5 10" is written wrongly.
  if (!/,|\..*\.|\d[^\d.]/.test(typed) || readAmount(typed) !== undefined) return undefined
  return t(typed.includes(',') ? 'common.usePointForDecimals' : 'dual.invalidAmount')
}

/** Why a typed text is no amount, for forms to show when `readAmount` returns nothing. */
export const amountReason = (typed: string, otherwise: string, t: TFunction): string =>
  writingProblem(typed, t) ?? otherwise
