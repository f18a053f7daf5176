import { firstPresent, isSound, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { forexBreakdown, type ForexBreakdown } from '#/core/balances/balances'

/** What can be traded, with its price of this moment. */
export interface ForexSymbol {
  symbol: string
  name: string
  description: string
  /** Decimals of its prices. */
  digits: number
  category: string
  spreadPips: number
  bid: number | undefined
  ask: number | undefined
  /** Units in one lot. */
  contractSize: number
  maxLeverage: number
  tradingHours: string
}

interface Trade {
  id: string
  symbol: string
  /** BUY or SELL. */
  side: string
  /** In lots. */
  volume: number
  stopLoss: number | undefined
  takeProfit: number | undefined
  leverage: number
}
export interface ForexPosition extends Trade {
  openPrice: number
  currentPrice: number | undefined
  /** In dollars, as everything that is held or earned here. */
  marginUsed: number
  unrealizedPnl: number | undefined
  swap: number
  openedAt: string
}
export interface ForexPendingOrder extends Trade {
  /** With or without the side: STOP or BUY_LIMIT. */
  orderType: string
  targetPrice: number
  status: string
  createdAt: string
}
export interface ForexClosedPosition extends Trade {
  openPrice: number
  closePrice: number
  marginUsed: number
  realizedPnl: number
  swap: number
  commission: number
  openedAt: string
  closedAt: string
  closeReason: string
  status: string
}

/** A figure that could not be read is undefined: people would take 0 for the truth. */
export interface ForexAccount {
  balance: number | undefined
  equity: number | undefined
  usedMargin: number | undefined
  reservedMargin: number | undefined
  freeMargin: number | undefined
  availableBalance: number | undefined
  frozenBalance: number | undefined
  totalBalance: number | undefined
  breakdownState: ForexBreakdown['state']
  /** In percent; 0 without a position. */
  marginLevel: number | undefined
  leverage: number
  /** Totals cover all closed trades. */
  totalPnl: number | undefined
  totalTrades: number | undefined
  winningTrades: number | undefined
  losingTrades: number | undefined
  totalCommission: number | undefined
  totalSwap: number | undefined
  currency: string
}

/** This service writes null for 0; a field that is missing has its usual value. */
function numberOr(usual: number, value: unknown): number {
  if (value === null) return 0
  const number = typeof value === 'string' ? parseFloat(value) : Number(value ?? NaN)
  return isSound(number) ? number : usual
}
/** Like `numberOr`, for a field without a usual value: when it is missing, it is not known. */
function figure(value: unknown): number | undefined {
  const number = numberOr(NaN, value)
  return Number.isNaN(number) ? undefined : number
}
/** Nothing is priced at 0: that is how some rows write that there is no such price. */
function optionalPrice(value: unknown): number | undefined {
  const price = numberOr(0, value ?? undefined)
  return price > 0 ? price : undefined
}
/** The first field's value, or the other's. Where both lack one, the first decides: null is 0, missing is unknown. */
const eitherOf = (row: ServerRecord, name: string, other: string): unknown =>
  row[name] ?? row[other] ?? row[name]
const capitals = (value: unknown) => readText(value).toUpperCase()

/** No price here has more than 8 decimals, and a number that the chart can't draw with would crash the screen. */
const isDigits = (digits: number) => Number.isInteger(digits) && digits >= 0 && digits <= 8

export function normalizeSymbol(row: ServerRecord): ForexSymbol {
  const digits = numberOr(5, row.digits)
  return {
    symbol: capitals(row.symbol),
    name: readText(firstPresent(row, 'name', 'symbol')),
    description: readText(firstPresent(row, 'name', 'description', 'symbol')),
    digits: isDigits(digits) ? digits : 5,
    category: readText(row.category ?? 'forex'),
    spreadPips: numberOr(0, firstPresent(row, 'spreadPips', 'spread')),
    bid: optionalPrice(row.bid),
    ask: optionalPrice(row.ask),
    contractSize: numberOr(100_000, row.contractSize),
    maxLeverage: numberOr(500, row.maxLeverage),
    tradingHours: readText(row.tradingHours),
  }
}

const readTrade = (row: ServerRecord): Trade => ({
  id: readText(row.id),
  symbol: capitals(row.symbol),
  side: capitals(row.side),
  volume: numberOr(0, row.volume),
  stopLoss: optionalPrice(row.stopLoss),
  takeProfit: optionalPrice(row.takeProfit),
  leverage: numberOr(1, row.leverage),
})

export const normalizeForexPosition = (row: ServerRecord): ForexPosition => ({
  ...readTrade(row),
  side: capitals(row.side ?? 'BUY'),
  openPrice: numberOr(0, row.openPrice),
  currentPrice: optionalPrice(row.currentPrice),
  marginUsed: numberOr(0, row.marginUsed),
  unrealizedPnl: figure(eitherOf(row, 'unrealizedPnl', 'pnl')),
  swap: numberOr(0, row.swap),
  openedAt: readText(row.openedAt),
})

export const normalizeOrder = (row: ServerRecord): ForexPendingOrder => ({
  ...readTrade(row),
  orderType: readText(firstPresent(row, 'orderType', 'type')),
  targetPrice: numberOr(0, firstPresent(row, 'targetPrice', 'price')),
  status: readText(row.status),
  createdAt: readText(row.createdAt),
})

export const normalizeHistory = (row: ServerRecord): ForexClosedPosition => ({
  ...readTrade(row),
  openPrice: numberOr(0, row.openPrice),
  closePrice: numberOr(0, row.closePrice),
  marginUsed: numberOr(0, row.marginUsed),
  realizedPnl: numberOr(0, row.realizedPnl),
  swap: numberOr(0, row.swap),
  commission: numberOr(0, row.commission),
  openedAt: readText(row.openedAt),
  closedAt: readText(row.closedAt),
  closeReason: readText(row.closeReason),
  status: readText(row.status),
})

/** A record without any field is the account of somebody who never had one. */
export function normalizeAccount(row: ServerRecord): ForexAccount {
  const breakdown = forexBreakdown(row)
  const isEmpty = Object.keys(row).length === 0
  const held = (value: unknown) => (isEmpty ? 0 : figure(value))
  return {
    balance: held(row.balance),
    equity: held(row.equity),
    usedMargin: held(eitherOf(row, 'usedMargin', 'margin')),
    reservedMargin: held(row.reservedMargin),
    freeMargin: held(row.freeMargin),
    availableBalance: breakdown?.available,
    frozenBalance: breakdown?.frozen,
    totalBalance: breakdown?.total,
    breakdownState: breakdown?.state ?? 'unread',
    marginLevel: held(row.marginLevel),
    leverage: numberOr(100, row.leverage),
    totalPnl: held(row.totalPnl),
    totalTrades: held(row.totalTrades),
    winningTrades: held(row.winningTrades),
    losingTrades: held(row.losingTrades),
    totalCommission: held(row.totalCommission),
    totalSwap: held(row.totalSwap),
    currency: readText(row.currency ?? 'USD'),
  }
}
