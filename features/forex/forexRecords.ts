import { firstPresent, isSound, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { forexBreakdown } from '#/core/balances/balances'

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
  unrealizedPnl: number
  swap: number
  openedAt: string
}
export interface ForexPendingOrder extends Trade {
  /** LIMIT or BUY_LIMIT, as it comes. */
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

export interface ForexAccount {
  balance: number
  equity: number
  usedMargin: number
  reservedMargin: number
  freeMargin: number
  availableBalance: number | undefined
  frozenBalance: number | undefined
  totalBalance: number | undefined
  breakdownState: 'ok' | 'unread' | 'legacy'
  /** In percent. */
  marginLevel: number
  leverage: number
  /** Of all closed trades. */
  totalPnl: number
  totalTrades: number
  winningTrades: number
  losingTrades: number
  totalCommission: number
  totalSwap: number
  currency: string
}

/** This service writes null for 0; a field that is missing has its usual value. */
function numberOr(usual: number, value: unknown): number {
  if (value === null) return 0
  const number = typeof value === 'string' ? parseFloat(value) : Number(value ?? NaN)
  return isSound(number) ? number : usual
}
/** Nothing is priced at 0: that is how some rows write that there is no such price. */
function optionalPrice(value: unknown): number | undefined {
  const price = numberOr(0, value ?? undefined)
  return price > 0 ? price : undefined
}
const capitals = (value: unknown) => readText(value).toUpperCase()

/** No price here has more; what a chart can't draw would take the screen down. */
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
  unrealizedPnl: numberOr(0, firstPresent(row, 'unrealizedPnl', 'pnl')),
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

export function normalizeAccount(row: ServerRecord): ForexAccount {
  const breakdown = forexBreakdown(row)
  return {
    balance: numberOr(0, row.balance),
    equity: numberOr(0, row.equity),
    usedMargin: numberOr(0, firstPresent(row, 'usedMargin', 'margin')),
    reservedMargin: numberOr(0, row.reservedMargin),
    freeMargin: numberOr(0, row.freeMargin),
    availableBalance: breakdown?.available,
    frozenBalance: breakdown?.frozen,
    totalBalance: breakdown?.total,
    breakdownState: breakdown?.state ?? 'unread',
    marginLevel: numberOr(0, row.marginLevel),
    leverage: numberOr(100, row.leverage),
    totalPnl: numberOr(0, row.totalPnl),
    totalTrades: numberOr(0, row.totalTrades),
    winningTrades: numberOr(0, row.winningTrades),
    losingTrades: numberOr(0, row.losingTrades),
    totalCommission: numberOr(0, row.totalCommission),
    totalSwap: numberOr(0, row.totalSwap),
    currency: readText(row.currency ?? 'USD'),
  }
}
