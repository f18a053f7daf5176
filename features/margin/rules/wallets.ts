import type { SpotPair } from '#/market-data/spotPairs'
import { isSameText, type MarginAccount, type MarginPair, type MarginWallet } from './records'

/** Sums have 8 decimals: less is what rounding has left, after a short was closed whole, say. */
const LEAST = 1e-8

export const hasFunds = ({ balance, frozenBalance, borrowed }: MarginWallet): boolean =>
  [balance, frozenBalance, borrowed].some((sum) => sum >= LEAST)

/** Below 0 for a short. */
export const netTradedQty = ({ exactSize }: MarginWallet): number => Number(exactSize)

/** USDT and USDC pay for positions, and are none themselves. */
export const isOpenPosition = (wallet: MarginWallet): boolean =>
  wallet.coin !== 'USDT' && wallet.coin !== 'USDC' && Math.abs(netTradedQty(wallet)) > LEAST

export const walletOf = (
  wallets: readonly MarginWallet[] | undefined,
  coin: string,
): MarginWallet | undefined => wallets?.find((wallet) => isSameText(wallet.coin, coin))

/** The free balance of a coin as exact text, never below 0. */
export function balanceIn(wallets: readonly MarginWallet[] | undefined, coin: string): string {
  const found = walletOf(wallets, coin)
  return found && !found.exactFree.startsWith('-') ? found.exactFree : '0'
}

export interface WalletGroup {
  /** The pair in capitals, "—" for wallets without one. */
  name: string
  wallets: MarginWallet[]
}

/** The groups stand in the order of their first wallets. */
export function groupByPair(wallets: readonly MarginWallet[]): WalletGroup[] {
  const groups = new Map<string, MarginWallet[]>()
  for (const wallet of wallets) {
    const name = wallet.pairSymbol?.toUpperCase() || '—'
    groups.set(name, [...(groups.get(name) ?? []), wallet])
  }
  return [...groups].map(([name, members]) => ({ name, wallets: members }))
}

/** The groups as they are listed: by name, wallets without a pair last. */
export const sortedByPair = (wallets: readonly MarginWallet[]): WalletGroup[] =>
  groupByPair(wallets).sort((one, other) => (one.name < other.name ? -1 : 1))

/** The open positions in the order of their wallets, those of one isolated pair together. */
export const positionsIn = (wallets: readonly MarginWallet[]): MarginWallet[] =>
  groupByPair(wallets.filter(hasFunds)).flatMap((group) => group.wallets.filter(isOpenPosition))

/** Whether both are one position at two moments. A short that has become a long is another. */
export const isSamePosition = (one: MarginWallet, other: MarginWallet): boolean =>
  one.coin === other.coin &&
  (one.pairSymbol ?? '') === (other.pairSymbol ?? '') &&
  netTradedQty(one) < 0 === netTradedQty(other) < 0

export interface PositionMetrics {
  /** Price of the coin in USDT, 0 when there is none, like the entry price. */
  cp: number
  ep: number
  qty: number
  pnl: number
  /** In per cent of the entry price. */
  pnlPct: number
  liq: number | undefined
  isShort: boolean
}

/** A position at the prices of now, by symbol. `account` holds it, and `pair` has the account's limit. */
export function positionMetrics(
  wallet: MarginWallet,
  prices: ReadonlyMap<string, Pick<SpotPair, 'close'>>,
  account: MarginAccount | undefined,
  pair: MarginPair | undefined,
): PositionMetrics {
  const { avgEntryPrice: ep, unrealizedPnl, priceThen } = wallet
  // A price that is too old is NaN.
  const cp = prices.get(`${wallet.coin}/USDT`)?.close || 0
  const net = netTradedQty(wallet)
  const isShort = net < 0
  const qty = Math.abs(net)
  const direction = isShort ? -1 : 1
  const isPriced = ep > 0 && cp > 0
  const computed = isPriced ? direction * (cp - ep) * qty : 0
  const told = !isShort && Math.abs(unrealizedPnl) > 1e-8
  const since = cp > 0 && priceThen > 0 ? (cp - priceThen) * qty : 0
  return {
    cp,
    ep,
    qty,
    pnl: told ? unrealizedPnl + since : computed,
    pnlPct: isPriced ? ((direction * (cp - ep)) / ep) * 100 : 0,
    liq: isShort
      ? undefined
      : liquidationPrice(walletOf(account?.wallets, wallet.coin)?.priceThen || cp, qty, account, pair),
    isShort,
  }
}

/**
 * Where the account's equity, with this coin revalued and all else unchanged, comes down to the limit. The equity is as
 * old as the account: with a newer `price`, a falling market would seem to push the limit down before it.
 */
function liquidationPrice(
  price: number,
  qty: number,
  account: MarginAccount | undefined,
  pair: MarginPair | undefined,
): number | undefined {
  const { totalDebtUsd: debt, totalEquityUsd: equity } = account ?? { totalDebtUsd: 0, totalEquityUsd: 0 }
  if (!(debt > 0 && qty > 0)) return undefined
  const limit = (pair?.liquidationRatio ?? 1.1) * debt
  const at = (limit - (equity - price * qty)) / qty
  return at > 0 ? at : undefined
}
