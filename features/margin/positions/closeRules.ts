import Big from 'big.js'
import { asSent, plain, positive } from '#/core/format/amount'
import type { MarginWallet, WalletType } from '#/features/margin/rules/records'

/** The pair that closes a position; for an isolated one, its own. Undefined for the quote coin of an isolated pair. */
function closingPair({ coin, pairSymbol }: MarginWallet): string | undefined {
  if (!pairSymbol) return `${coin}/USDT`
  const quote = pairSymbol.toUpperCase().startsWith(coin.toUpperCase()) ? pairSymbol.slice(coin.length) : ''
  return quote === '' ? undefined : `${coin}/${quote}`
}

/**
 * The share that can be closed: coins that wait in open orders can't be sold. Where next to nothing is free, all
 * that is wanted is sent, and the exchange says why not: selling crumbs would look as if the position had been closed.
 */
export function closableShare({ exactFree, exactSize }: MarginWallet, wanted: number): number {
  const size = new Big(exactSize)
  const free = size.gt(0) ? new Big(exactFree).div(size).toNumber() : 1
  return free < 0.01 ? wanted : Math.min(free, wanted)
}

/** All of a long can't be sold twice: the first time leaves nothing, unless some of the coins are borrowed. */
export const closesOnce = ({ exactSize, borrowed }: MarginWallet, fraction: number): boolean =>
  fraction === 1 && Number(exactSize) > 0 && borrowed === 0

/** The order that closes this share of a position. What comes in pays back what was borrowed for it. */
export function closeFields(
  position: MarginWallet,
  fraction: number,
  walletType: WalletType,
): Record<string, string> | 'nothing' | 'nowhere' {
  const size = new Big(position.exactSize)
  const isShort = size.lt(0)
  // Closing all of a short buys the interest, too: what is left of a debt may be too little to buy coins for.
  const interest = isShort && fraction === 1 ? position.interest : 0
  const amount = size
    .abs()
    .times(closableShare(position, fraction))
    .plus(interest)
    // A third of 0.3 is 0.1, not 0.09999999.
    .round(12)
    .round(8, isShort ? Big.roundUp : Big.roundDown)
  if (!amount.gt(0)) return 'nothing'
  const symbol = closingPair(position)
  if (symbol === undefined) return 'nowhere'
  return {
    symbol,
    side: isShort ? 'BUY' : 'SELL',
    orderType: 'market',
    amount: amount.toFixed(8),
    leverage: '1',
    autoBorrow: 'false',
    autoRepay: 'true',
    walletType: position.walletType || walletType,
  }
}

interface Levels {
  takeProfit: string
  stopLoss: string
}
/** What was typed into the two fields. One that nobody touched is missing, and shows the standing level. */
export type TypedLevels = Partial<Levels>

const levelText = (price: number) => (price > 0 ? plain(price) : '')
export const standingLevels = ({ takeProfit, stopLoss }: MarginWallet): Levels => ({
  takeProfit: levelText(takeProfit),
  stopLoss: levelText(stopLoss),
})

export const withoutEmpty = (typed: TypedLevels): TypedLevels =>
  Object.fromEntries(Object.entries(typed).filter(([, price]) => price.trim() !== ''))

/**
 * A level can be moved, not taken away: an emptied field would leave the old one standing, and it would close the
 * position of somebody who believes it gone.
 */
export function checkLevels(
  typed: TypedLevels,
  position: MarginWallet,
): 'ready' | 'unchanged' | 'invalid' | 'emptied' {
  const standing = standingLevels(position)
  const isEmptied = (['takeProfit', 'stopLoss'] as const).some(
    (level) => typed[level]?.trim() === '' && standing[level] !== '',
  )
  if (isEmptied) return 'emptied'
  const prices = Object.values(withoutEmpty(typed))
  if (prices.length === 0) return standing.takeProfit || standing.stopLoss ? 'unchanged' : 'emptied'
  return prices.every(positive) ? 'ready' : 'invalid'
}

/** Only what was typed: the other level may have been moved since the position was read. */
export function levelFields(
  typed: TypedLevels,
  { coin, walletType: own, pairSymbol }: MarginWallet,
  walletType: WalletType,
): Record<string, string> {
  const { takeProfit, stopLoss } = withoutEmpty(typed)
  return {
    coin,
    walletType: own || walletType,
    ...(pairSymbol && { pairSymbol }),
    ...(takeProfit && { takeProfit: asSent(takeProfit) }),
    ...(stopLoss && { stopLoss: asSent(stopLoss) }),
  }
}
