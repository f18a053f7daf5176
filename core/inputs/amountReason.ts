import { plain, readAmount } from '#/core/format/amount'
import type { TFunction } from '#/core/texts/i18n'
import { isInDoubt, withoutDoubt } from './numberRules'

/** What is wrong with the way an amount is written; nothing where the form's own words say enough. */
export function writingProblem(typed: string, t: TFunction): string | undefined {
  if (isInDoubt(typed)) {
    const text = withoutDoubt(typed)
    const decimals = text.endsWith('0') ? plain(text) : `${text}0`
    return t('common.whichAmount', { thousands: text.replace('.', ''), decimals })
  }
  // "0,5", "60,00", "1.2.3", "60k", "5 10"
  if (!/,|\..*\.|\d[^\d.]/.test(typed) || readAmount(typed) !== undefined) return undefined
  return t(typed.includes(',') ? 'common.usePointForDecimals' : 'dual.invalidAmount')
}

/** Why a typed text is no amount. Every form shows this when `readAmount` returns nothing. */
export const amountReason = (typed: string, otherwise: string, t: TFunction): string =>
  writingProblem(typed, t) ?? otherwise
