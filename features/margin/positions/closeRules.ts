import Big from 'big.js'
import { asSent, plain, readOptional } from '#/core/format/amount'
import type { MarginWallet, WalletType } from '#/features/margin/rules/records'

/** The pair that closes a position; for an isolated one, its own. Undefined for the quote coin of an isolated pair. */
function closingPair({ coin, pairSymbol }: MarginWallet): string | undefined {
  if (!pairSymbol) return `${coin}/USDT`
  const quote = pairSymbol.toUpperCase().startsWith(coin.toUpperCase()) ? pairSymbol.slice(coin.length) : ''
  return quote === '' ? undefined : `${coin}/${quote}`
}

/** The order that closes this share of a position. What comes in pays back what was borrowed for it. */
export function closeFields(
  position: MarginWallet,
  fraction: number,
  walletType: WalletType,
): Record<string, string> | 'nothing' | 'nowhere' {
  const net = new Big(position.exactNet)
  const amount = net.abs().times(fraction).round(8, Big.roundDown)
  if (!amount.gt(0)) return 'nothing'
  const symbol = closingPair(position)
  if (symbol === undefined) return 'nowhere'
  return {
    symbol,
    side: net.gt(0) ? 'SELL' : 'BUY',
    orderType: 'market',
    amount: amount.toFixed(8),
    leverage: '1',
    autoBorrow: 'false',
    autoRepay: 'true',
    walletType: position.walletType || walletType,
  }
}

/** Take-profit and stop-loss as typed. */
export interface Levels {
  takeProfit: string
  stopLoss: string
}
const levelText = (price: number) => (price > 0 ? plain(price) : '')
export const standingLevels = ({ takeProfit, stopLoss }: MarginWallet): Levels => ({
  takeProfit: levelText(takeProfit),
  stopLoss: levelText(stopLoss),
})

export type LevelsCheck = { kind: 'ready' } | { kind: 'invalid' } | { kind: 'emptied'; standing: Levels }

/**
 * A level can be moved, not taken away: an emptied field would leave the old one standing, and it would close the
 * position of somebody who believes it gone.
 */
export function checkLevels({ takeProfit, stopLoss }: Levels, position: MarginWallet): LevelsCheck {
  const old = standingLevels(position)
  const [high, low] = [takeProfit.trim(), stopLoss.trim()]
  const isEmptied = (high === '' && old.takeProfit !== '') || (low === '' && old.stopLoss !== '')
  if (isEmptied || (high === '' && low === ''))
    return {
      kind: 'emptied',
      standing: { takeProfit: high || old.takeProfit, stopLoss: low || old.stopLoss },
    }
  return [high, low].every((typed) => readOptional(typed) !== undefined)
    ? { kind: 'ready' }
    : { kind: 'invalid' }
}

export const levelFields = (
  { takeProfit, stopLoss }: Levels,
  { coin, walletType: own, pairSymbol }: MarginWallet,
  walletType: WalletType,
): Record<string, string> => ({
  coin,
  walletType: own || walletType,
  ...(pairSymbol && { pairSymbol }),
  ...(takeProfit.trim() !== '' && { takeProfit: asSent(takeProfit) }),
  ...(stopLoss.trim() !== '' && { stopLoss: asSent(stopLoss) }),
})
