import { reader, toNumber } from '#/core/answers/rowReader'
import { isCoinMargined } from './contracts'
import { resolveMobileLiquidation, type Liquidation } from './liquidation'

/** Take-profit and stop-loss of one ticket: the part of a position that one order opened. */
export interface TpSlLeg {
  orderId: number
  volume: number
  tp: number | undefined
  sl: number | undefined
}

/** One open position: a single ticket, or the cross tickets of a contract and side netted into one. */
export interface FuturesPosition extends Liquidation {
  id: string
  netted: boolean
  contractId: number | undefined
  /** 0 long, 1 short. */
  direction: number
  symbol: string
  /** Coins, or contracts when coin-margined. */
  volume: number
  openPrice: number
  margin: number
  addedMargin: number
  leverage: number
  /** 1 isolated, anything else cross. */
  patterns: number
  marginRatio: number | undefined
  realizedPnl: number | undefined
  openFee: number | undefined
  contractType: 0 | 1
  settleCoin: string
  unrealizedPnl: number | undefined
  /** 1: an isolated ticket. */
  marginModel: number
  marginAdjustEnabled: boolean
  pairSymbol: string | undefined
  createTime: number | undefined
  orderIds: number[]
  tpSlLegs: TpSlLeg[]
}

/** Sums of several orders come with the errors of floats: 0.7999999999999999. Cut, they would leave a crumb open. */
export const roundSize = (size: number): number => Number(size.toFixed(8))

export function normalizePosition(raw: unknown): FuturesPosition {
  const { value, number, numberOrNone, text, coin, flag } = reader(raw)
  const settleCoin = coin('settleCoin', 'settle_coin')
  const list = (name: string): unknown[] => {
    const found = value(name)
    return Array.isArray(found) ? found : []
  }
  return {
    id: text(['id']),
    netted: flag('netted'),
    contractId: numberOrNone('contractId'),
    direction: number(['direction']),
    symbol: text(['symbol'], '--'),
    volume: roundSize(number(['volume', 'tradedVolume'])),
    openPrice: number(['openPrice', 'averagePrice']),
    margin: number(['principalAmount']),
    addedMargin: number(['addedMargin', 'added_margin']),
    leverage: number(['leverage'], 1),
    patterns: number(['patterns']),
    ...resolveMobileLiquidation(raw),
    marginRatio: numberOrNone('marginRatio'),
    realizedPnl: numberOrNone('realizedPnl', 'realizedProfit'),
    openFee: numberOrNone('openFee', 'fee'),
    contractType: isCoinMargined(settleCoin, value('type', 'contractType')) ? 1 : 0,
    settleCoin,
    unrealizedPnl: numberOrNone('unrealizedPnl', 'profitAndLoss'),
    marginModel: number(['marginModel', 'margin_model']),
    marginAdjustEnabled: flag('marginAdjustEnabled', 'margin_adjust_enabled'),
    pairSymbol: coin('pairSymbol', 'pair_symbol') || undefined,
    // A time of 0 or "" is none, and the next field may have one.
    createTime: toNumber(value('createTime') || value('time')) || undefined,
    orderIds: list('orderIds').map(toNumber),
    tpSlLegs: list('tpSlLegs').map(readLeg),
  }
}

function readLeg(raw: unknown): TpSlLeg {
  const { number, numberOrNone } = reader(raw)
  return {
    orderId: number(['orderId']),
    volume: number(['volume']),
    tp: numberOrNone('tp'),
    sl: numberOrNone('sl'),
  }
}

/** Whether requests name the position by contract and side; all others go by their id. */
export const isNetted = ({ netted, contractId }: FuturesPosition): boolean =>
  netted && contractId !== undefined

/** Tells positions apart. A netted one may have no id, or that of a ticket, which may be closed before the rest. */
export const positionKey = (position: FuturesPosition): string =>
  isNetted(position) ? `${position.contractId} ${position.direction}` : position.id

/** The position as it is now, or as it was while the list can't be read. Undefined once it is gone. */
export const latestOf = (position: FuturesPosition, positions: readonly FuturesPosition[] = [position]) =>
  positions.find((one) => positionKey(one) === positionKey(position))

/** Only an isolated ticket has a margin of its own that can be changed. */
export function canAdjustTicketMargin(position: FuturesPosition | null | undefined): boolean {
  return !!position && !position.netted && position.marginModel === 1 && position.marginAdjustEnabled
}
