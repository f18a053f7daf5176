import { isWholeCode } from '#/core/inputs/codes'
import type { CodeSource } from '#/features/account/secondFactor'

const SHORTEST_PASSWORD = 6

/** Names the text that says what is wrong. */
export function loginPasswordProblem(
  { current, next, again }: { current: string; next: string; again: string },
  missing: CodeSource | undefined,
): string | undefined {
  if (!current || !next || !again) return 'passwordAllRequired'
  if (next !== again) return 'passwordsNoMatch'
  if (next.length < SHORTEST_PASSWORD) return 'passwordMinLength'
  return missing && 'enter2fa'
}

export interface PinEntries {
  current: string
  next: string
  again: string
}

/** While both are typed: whether the second is another one. */
export const pinsDiffer = ({ next, again }: PinEntries): boolean =>
  next !== '' && again !== '' && next !== again

/** Whether the payment password can be saved; somebody who has one names it first. */
export const isPinReady = (pins: PinEntries, isSet: boolean, missing: CodeSource | undefined): boolean =>
  isWholeCode(pins.next) && pins.again === pins.next && (!isSet || pins.current !== '') && !missing
