import { isWholeCode } from '#/core/inputs/codes'
import type { TextIn } from '#/core/texts/i18n'
import type { CodeSource } from '#/features/account/secondFactor'

const SHORTEST_PASSWORD = 6

export interface PasswordEntries {
  current: string
  next: string
  again: string
}

/** What is wrong, as the last part of its translation key; undefined when nothing is. */
export function loginPasswordProblem(
  { current, next, again }: PasswordEntries,
  missing: CodeSource | undefined,
): TextIn<'account.profile'> | undefined {
  if (!current || !next || !again) return 'passwordAllRequired'
  if (next !== again) return 'passwordsNoMatch'
  if (next.length < SHORTEST_PASSWORD) return 'passwordMinLength'
  return missing && 'enter2fa'
}

/** Whether the repeated PIN is another one; false as long as either field is empty. */
export const pinsDiffer = ({ next, again }: PasswordEntries): boolean =>
  next !== '' && again !== '' && next !== again

/** Whether the payment password can be saved. Changing one takes the current one, too. */
export const isPinReady = (pins: PasswordEntries, isSet: boolean, missing: CodeSource | undefined): boolean =>
  isWholeCode(pins.next) && pins.again === pins.next && (!isSet || pins.current !== '') && !missing
