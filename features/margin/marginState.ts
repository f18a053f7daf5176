import { create } from 'zustand'
import { forgetWithSession } from '#/core/api/token'
import type { MarginLoan, MarginWallet, WalletType } from './rules/records'

export type ListTab = 'open' | 'positions' | 'holdings' | 'orders' | 'loans' | 'liquidations'
export type LoanScope = 'active' | 'history' | 'repayments'
export type Side = 'BUY' | 'SELL'

export interface OrderDraft {
  side: Side
  orderType: 'limit' | 'market'
  price: string
  amount: string
  leverage: number
}

export interface MarginState extends OrderDraft {
  /** The pair picked, BTC/USDT. The first of the list until somebody picks one. */
  picked: string | undefined
  /** The pair that the texts below were typed for. */
  typedFor: string | undefined
  /** What the price field began with. */
  pricedAt: string
  walletType: WalletType
  chartShown: boolean

  formTab: 'trade' | 'borrow'
  /** The share of the balance that the amount was sized by. */
  percent: number | undefined
  /** What the slider made of that; the price may have been typed anew since. */
  sized: string
  loanMode: 'borrow' | 'repay'
  /** The coin picked; that of the order's side until then. */
  loanCoin: string | undefined
  loanAmount: string

  tab: ListTab
  loanScope: LoanScope
  /** Keys of the groups that show each of their loans. */
  openGroups: readonly string[]

  /** What the sheets are about: each is open while there is something. */
  repaying: MarginLoan | undefined
  detailOf: number | undefined
  managing: MarginWallet | undefined
}

const fresh: MarginState = {
  picked: undefined,
  typedFor: undefined,
  pricedAt: '',
  walletType: 'cross',
  chartShown: false,
  formTab: 'trade',
  side: 'BUY',
  orderType: 'limit',
  price: '',
  amount: '',
  leverage: 3,
  percent: undefined,
  sized: '',
  loanMode: 'borrow',
  loanCoin: undefined,
  loanAmount: '',
  tab: 'open',
  loanScope: 'active',
  openGroups: [],
  repaying: undefined,
  detailOf: undefined,
  managing: undefined,
}

/**
 * What the parts of the margin screen have in common. Read one field at a time. Figures are not among it: each account,
 * loan list and limit is a cache entry under its mode, pair and coin, so that none can be taken for another's.
 */
export const useMargin = create<MarginState>(() => fresh)
export function changeMargin(changes: Partial<MarginState>): void {
  const before = useMargin.getState()
  const { side, orderType, walletType } = { ...before, ...changes }
  const isForSame = side === before.side && orderType === before.orderType && walletType === before.walletType
  // A share of one balance at one price would borrow from another. What was typed stays.
  const unsized = !isForSame && before.amount === before.sized && { amount: '', percent: undefined }
  useMargin.setState({ ...unsized, ...changes })
}
/** Once it is closed, the next visit begins like the first. */
export const forgetMargin = (): void => useMargin.setState(fresh)
forgetWithSession(forgetMargin)

/** 100 typed for one coin would be 100 of the next, and a BTC price far from any other coin's. */
export const beginPair = (symbol: string): void =>
  changeMargin({
    typedFor: symbol,
    pricedAt: '',
    price: '',
    amount: '',
    percent: undefined,
    loanCoin: undefined,
    loanAmount: '',
  })

export function toggleGroup(key: string): void {
  const { openGroups } = useMargin.getState()
  changeMargin({
    openGroups: openGroups.includes(key) ? openGroups.filter((other) => other !== key) : [...openGroups, key],
  })
}
