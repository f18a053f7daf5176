/*
 * Turns a position into the figures and texts of its share card. pnlCardOf fixes profit, prices
 * and user in one plain object. The other functions derive their texts from that object alone, so
 * picture, link and message agree with each other even if the market moves on.
 */
import { readText } from '#/core/answers/readAnswer'
import { BRAND, registrationPage } from '#/core/api/config'
import { fmtAmount, fmtLev, fmtPct } from '#/core/format/numbers'
import { maskEmail } from '#/core/format/text'
import type { UserInfo } from '#/core/session/session'
import { isLong, pairOf, profitOf, settleCoinOf } from '#/features/futures/positions/positionFigures'
import type { ContractSpec } from '#/features/futures/rules/contracts'
import type { FuturesPosition } from '#/features/futures/rules/positions'

/** A position's result at the moment it is shared. */
export interface PnlCardData {
  symbol: string
  isLong: boolean
  leverage: number
  patterns: number
  entryPrice: number
  markPrice: number
  /** In the settle coin. */
  pnl: number
  /** In percent of the initial margin: what was added later is no part of the stake. */
  pnlPct: number
  settleCoin: string
  /**
   * Unmasked and possibly an email address; displayName masks it. Empty if the user has neither.
   */
  username: string
  /**
   * Empty without a code; the card then leaves out its line.
   */
  referralCode: string
}

export function pnlCardOf(
  position: FuturesPosition,
  contract: ContractSpec | undefined,
  markPrice: number,
  user: UserInfo | null,
): PnlCardData {
  // An unknown profit counts as 0.
  const pnl = profitOf(position, markPrice) ?? 0
  // A profit of 2.5 on a margin of 20 gives 12.5 %. Names and codes are joined with || so that an
  // empty one falls through to the next.
  return {
    symbol: pairOf(position),
    isLong: isLong(position),
    leverage: position.leverage,
    patterns: position.patterns,
    entryPrice: position.openPrice,
    markPrice,
    pnl,
    pnlPct: position.margin > 0 ? (pnl / position.margin) * 100 : 0,
    settleCoin: settleCoinOf(position, contract),
    username: readText(user?.username) || readText(user?.email),
    referralCode: readText(user?.promotionCode) || readText(user?.invitationCode),
  }
}

export const compactPair = ({ symbol }: PnlCardData): string => symbol.replace('/', '').toUpperCase()

export const displayName = ({ username }: PnlCardData): string =>
  username ? maskEmail(username) : `${BRAND} Trader`

/**
 * Just the plus is added here, since a negative number brings its own sign. USDT is rounded to 2
 * decimals, other coins to 8: -12.345 becomes -12.35 USDT, while 0.004 BTC keeps its digits.
 */
export const profitAmount = ({ pnl, settleCoin }: PnlCardData): string =>
  `${pnl >= 0 ? '+' : ''}${fmtAmount(pnl, settleCoin === 'USDT' ? 2 : 8)} ${settleCoin}`

export const registrationLink = ({ referralCode }: PnlCardData): string => registrationPage(referralCode)

/** For phones that can share a text but no file. */
export const shareMessage = (card: PnlCardData): string =>
  `${BRAND} Futures: ${compactPair(card)} ${card.isLong ? 'Long' : 'Short'} ${fmtLev(card.leverage)}X` +
  ` | PnL: ${fmtPct(card.pnlPct)}! Join with ref: ${card.referralCode}`
