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
  /** The chosen pair: "BTC/USDT". The first of the list is shown until the user chooses one. */
  picked: string | undefined
  /** The pair that prices and amounts were typed for. */
  typedFor: string | undefined
  /** The price that the form itself filled in. Any other is the user's own. */
  pricedAt: string
  walletType: WalletType
  chartShown: boolean

  formTab: 'trade' | 'borrow'
  /** The share of the balance that the amount was sized by. */
  percent: number | undefined
  /** The amount that the slider filled in. It is still known when a newly typed price has cleared `percent`. */
  sized: string
  /** Fields that still hold what was sent last: typed again, the same amount is the next one's. */
  sent: readonly ('amount' | 'loanAmount')[]
  loanMode: 'borrow' | 'repay'
  /** The coin chosen for loans; until then the one that the order's side needs. */
  loanCoin: string | undefined
  loanAmount: string

  tab: ListTab
  loanScope: LoanScope
  /** Keys of the groups that show each of their loans. */
  openGroups: readonly string[]

  /** Each opens its sheet: a loan to repay, the id of a loan to look at, a position to manage. */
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
  sent: [],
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
 * What the parts of the margin screen share. Read one field at a time. Accounts, loans and limits are in the query
 * cache instead, under keys of their own, so that none can be taken for another's.
 */
export const useMargin = create<MarginState>(() => fresh)
export function changeMargin(changes: Partial<MarginState>): void {
  const before = useMargin.getState()
  const { side, orderType, walletType } = { ...before, ...changes }
  const isForSame = side === before.side && orderType === before.orderType && walletType === before.walletType
  // An amount that the slider sized for one balance and price could need a loan at another. A typed one stays.
  const unsized = !isForSame && before.amount === before.sized && { amount: '', percent: undefined }
  const sent = before.sent.filter((field) => !(field in changes))
  useMargin.setState({ ...unsized, sent, ...changes })
}
export const noteSent = (field: 'amount' | 'loanAmount'): void =>
  changeMargin({ sent: [...useMargin.getState().sent, field] })
/** Runs when the screen is closed, so that the next visit begins like the first. */
export const forgetMargin = (): void => useMargin.setState(fresh)
forgetWithSession(forgetMargin)

/** Empties what was typed for another pair: 100 of one coin would be 100 of the next. */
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
