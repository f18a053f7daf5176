import type Big from 'big.js'
import {
  asRecord,
  exactNumber,
  firstPresent,
  leadingNumber,
  needRecord,
  readNumber,
  readText,
} from '#/core/answers/readAnswer'
import { notBelowZero, readDecimal } from '#/core/format/amount'

export type WalletType = 'cross' | 'isolated'

export interface MarginPair {
  baseCoin: string
  quoteCoin: string
  /** BTC/USDT */
  symbol: string
  maxLeverage: number
  /** A fraction, like all rates. */
  interestRateHourly: number
  /** Assets over debt: below the first there is a margin call, below the second the account is liquidated. */
  marginCallRatio: number
  liquidationRatio: number
  enabled: boolean
}

/** For names of coins and pairs, which the exchange writes in either case. */
export const isSameText = (one: string, other: string): boolean => one.toUpperCase() === other.toUpperCase()

/** The name of a pair without the slash: BTCUSDT. */
export const pairCode = (pair: MarginPair | undefined): string => (pair ? pair.baseCoin + pair.quoteCoin : '')

export interface MarginWallet {
  coin: string
  balance: number
  /** Coins that wait in open orders. */
  frozenBalance: number
  /** Both together. */
  held: number
  borrowed: number
  interest: number
  /** Exact texts, for what is sent: what can be spent, and the size of the position, which is below 0 for a short. */
  exactFree: string
  exactSize: string
  /** 0 when there is none, like `stopLoss` and `takeProfit`. */
  avgEntryPrice: number
  unrealizedPnl: number
  /** The coin's price in USDT when the account was read, 0 if unknown. The exchange's profit and sums go by it. */
  priceThen: number
  walletType: string | undefined
  /** The isolated pair that the wallet belongs to, without a slash: BTCUSDT. */
  pairSymbol: string | undefined
  stopLoss: number
  takeProfit: number
}

export interface MarginAccount {
  totalEquityUsd: number
  totalDebtUsd: number
  netEquityUsd: number
  marginRatio: number | undefined
  unrealizedPnl: number
  availableMarginUsd: number
  wallets: MarginWallet[]
}

export interface MarginLoan {
  id: number
  coin: string
  /** What is still owed, without interest. */
  principal: number
  /** 0 when the exchange doesn't say. */
  originalPrincipal: number
  interestAccrued: number
  /** Principal and interest together, as exact text. */
  owed: string
  interestRateHourly: number
  pairSymbol: string
  status: string
  borrowedAt: string
  repaidAt: string | undefined
  walletType: string | undefined
}

export interface MarginOrder {
  id: number
  pairSymbol: string
  side: string
  amount: number
  filledAmount: number
  /** 0 for an order at market price. */
  price: number
  leverage: number
  status: string
  orderType: string
  createdAt: string
  walletType: string | undefined
  stopPrice: number | undefined
  /** '' for an order that stands alone. */
  ocoGroupId: string
}

export interface MarginLiquidation {
  id: number
  pairSymbol: string
  walletType: string
  liquidationType: string
  amountSold: number
  coinSold: string
  amountRepaid: number
  coinRepaid: string
  liquidationFee: number
  badDebt: number
  marginRatioBefore: number | undefined
  marginRatioAfter: number | undefined
  createdAt: string
}

export interface MarginRepayment {
  loanId: number
  coin: string
  pairSymbol: string | undefined
  walletType: string | undefined
  repayAmount: number
  principalPaid: number
  interestPaid: number
  fullRepay: boolean
  createdAt: string
}

const isThere = (value: unknown) => value !== undefined && value !== null
const textOrNone = (value: unknown) => (isThere(value) ? readText(value) : undefined)
/** Without the slash: "BTC/USDT" and "BTCUSDT" are the same pair. */
const codeOf = (value: unknown) => textOrNone(value)?.replace('/', '')

export function normalizePair(value: unknown): MarginPair {
  const row = asRecord(value)
  return {
    baseCoin: readText(row.baseCoin),
    quoteCoin: readText(row.quoteCoin ?? 'USDT'),
    symbol: readText(row.symbol),
    maxLeverage: readNumber(row.maxLeverage) || 1,
    interestRateHourly: readNumber(row.interestRateHourly),
    marginCallRatio: readNumber(row.marginCallRatio) || 1.3,
    liquidationRatio: readNumber(row.liquidationRatio) || 1.1,
    enabled: !isThere(row.enabled) || Number(row.enabled) !== 0,
  }
}

/** Coins that pay the interest of their own loan belong to no position: without them it can't be paid back. */
const sizeOf = (net: Big, interest: Big) => (net.gt(0) ? notBelowZero(net.minus(interest)) : net)

function normalizeWallet(value: unknown, priceOf: (symbol: string) => number): MarginWallet {
  const row = asRecord(value)
  const coin = readText(row.coin)
  const free = readDecimal(row.balance)
  const held = free.plus(readDecimal(row.frozenBalance))
  return {
    coin,
    balance: free.toNumber(),
    frozenBalance: readNumber(row.frozenBalance),
    held: held.toNumber(),
    borrowed: readNumber(row.borrowed),
    interest: readNumber(row.interest),
    exactFree: free.toFixed(),
    exactSize: sizeOf(held.minus(readDecimal(row.borrowed)), readDecimal(row.interest)).toFixed(),
    avgEntryPrice: readNumber(row.avgEntryPrice),
    unrealizedPnl: readNumber(row.unrealizedPnl),
    priceThen: priceOf(`${coin}/USDT`),
    walletType: textOrNone(row.walletType),
    pairSymbol: codeOf(row.pairSymbol),
    stopLoss: readNumber(row.stopLoss),
    takeProfit: readNumber(row.takeProfit),
  }
}

/** `priceOf` tells what a pair costs at this moment. */
export function normalizeAccount(value: unknown, priceOf = (_symbol: string) => 0): MarginAccount {
  // No data means no account, and so no debt. An unreadable answer must not pass for that: it would look safe.
  const row = needRecord(value ?? {})
  return {
    totalEquityUsd: readNumber(row.totalEquityUsd),
    totalDebtUsd: readNumber(row.totalDebtUsd),
    netEquityUsd: readNumber(row.netEquityUsd),
    marginRatio: leadingNumber(row.marginRatio),
    unrealizedPnl: readNumber(row.unrealizedPnl),
    availableMarginUsd: readNumber(row.availableMarginUsd),
    wallets: Array.isArray(row.wallets) ? row.wallets.map((wallet) => normalizeWallet(wallet, priceOf)) : [],
  }
}

export function normalizeLoan(value: unknown): MarginLoan {
  const row = asRecord(value)
  return {
    id: readNumber(row.id),
    coin: readText(row.coin),
    principal: readNumber(row.principal),
    originalPrincipal: readNumber(row.originalPrincipal),
    interestAccrued: readNumber(row.interestAccrued),
    owed: readDecimal(row.principal).plus(readDecimal(row.interestAccrued)).toFixed(),
    interestRateHourly: readNumber(row.interestRateHourly),
    pairSymbol: codeOf(row.pairSymbol) ?? '',
    status: readText(row.status ?? 'active'),
    borrowedAt: readText(row.borrowedAt),
    repaidAt: textOrNone(row.repaidAt),
    walletType: textOrNone(row.walletType),
  }
}

export function normalizeOrder(value: unknown): MarginOrder {
  const row = asRecord(value)
  const group = readText(firstPresent(row, 'ocoGroupId', 'oco_group_id'))
  return {
    id: readNumber(row.id),
    pairSymbol: readText(row.pairSymbol),
    side: readText(row.side).toUpperCase(),
    amount: readNumber(row.amount),
    filledAmount: readNumber(row.filledAmount),
    price: readNumber(row.price),
    leverage: readNumber(row.leverage) || 1,
    status: readText(row.status),
    orderType: readText(row.orderType),
    createdAt: readText(row.createdAt),
    walletType: textOrNone(row.walletType),
    stopPrice: leadingNumber(row.stopPrice),
    ocoGroupId: group === '0' ? '' : group,
  }
}

export function normalizeLiquidation(value: unknown): MarginLiquidation {
  const row = asRecord(value)
  return {
    id: readNumber(row.id),
    pairSymbol: readText(row.pairSymbol),
    walletType: readText(row.walletType),
    liquidationType: readText(row.liquidationType ?? 'full'),
    amountSold: readNumber(row.amountSold),
    coinSold: readText(row.coinSold),
    amountRepaid: readNumber(row.amountRepaid),
    coinRepaid: readText(row.coinRepaid),
    liquidationFee: readNumber(row.liquidationFee),
    badDebt: readNumber(row.badDebt),
    marginRatioBefore: leadingNumber(row.marginRatioBefore),
    marginRatioAfter: leadingNumber(row.marginRatioAfter),
    createdAt: readText(row.createdAt),
  }
}

/** Sums that are not clean numbers count as nothing here: a wrong total would look like money that was paid. */
export function normalizeRepayment(value: unknown): MarginRepayment {
  const row = asRecord(value)
  const number = (...names: string[]) => exactNumber(firstPresent(row, ...names)) ?? 0
  return {
    loanId: number('loanId', 'loan_id'),
    coin: readText(firstPresent(row, 'coin', 'coinName', 'coin_name')).toUpperCase(),
    pairSymbol: textOrNone(firstPresent(row, 'pairSymbol', 'pair_symbol')),
    walletType: textOrNone(firstPresent(row, 'walletType', 'wallet_type')),
    repayAmount: number('repayAmount', 'repay_amount'),
    principalPaid: number('principalPaid', 'principal_paid'),
    interestPaid: number('interestPaid', 'interest_paid'),
    fullRepay: isFullRepay(firstPresent(row, 'fullRepay', 'full_repay')),
    createdAt: readText(firstPresent(row, 'createdAt', 'created_at', 'createTime')),
  }
}

export const isFullRepay = (value: unknown): boolean =>
  ['true', '1'].includes(readText(value).trim().toLowerCase())
