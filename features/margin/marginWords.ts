/*
 * Turns the codes that margin records carry for side, type, state and wallet into translated
 * words. Tables map a code to a text key, and the functions differ in what they do with an unknown
 * code: a default word, the code itself, or undefined, which leaves the choice to the caller.
 */
import { entryOf } from '#/core/answers/readAnswer'
import type { TFunction, TextKey } from '#/core/texts/i18n'
import { inSmallLetters } from '#/core/texts/words'

const types: Record<string, TextKey> = {
  limit: 'markets.gold.limit',
  market: 'markets.gold.market',
}
/**
 * Looked up without lowering the case, unlike `types`, so callers of stateText have to pass small
 * letters.
 */
const states: Record<string, TextKey> = {
  filled: 'markets.margin.filled',
  cancelled: 'wallet.orders.status.cancelled',
  canceled: 'wallet.orders.status.cancelled',
  partially_filled: 'orders.status.partial',
  liquidated: 'markets.margin.liquidated',
}

/**
 * A side that is not exactly BUY reads as a sale.
 */
export const sideText = (side: string, t: TFunction): string =>
  t(side === 'BUY' ? 'wallet.orders.side.buy' : 'wallet.orders.side.sell')

/** Undefined for a type that has no word yet. */
export const typeText = (orderType: string, t: TFunction): string | undefined => {
  const key = entryOf(types, orderType.toLowerCase())
  return key && t(key)
}

/** A state that the app does not know stands as the exchange writes it. */
export function stateText(status: string, t: TFunction): string {
  // Handled ahead of the table because its text is used as written, while words from the table are
  // put in small letters.
  if (status === 'cancelled_liquidation') return t('margin.cancelledLiq')
  const key = entryOf(states, status)
  return key ? inSmallLetters(t(key)) : status
}

/**
 * In any letter case, isolated is recognised; every other value reads as cross.
 */
export const modeText = (walletType: string, t: TFunction): string =>
  t(walletType.toLowerCase() === 'isolated' ? 'markets.futures.isolated' : 'markets.futures.cross')

const loanStates: Record<string, TextKey> = {
  active: 'earn.page.statusActive',
  repaid: 'earn.loans.filterRepaid',
  liquidated: 'loans.liquidated',
}
export function loanStateText(status: string, t: TFunction): string {
  const key = entryOf(loanStates, status)
  return key ? t(key) : status
}
