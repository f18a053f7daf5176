import { reader } from '#/core/answers/rowReader'
import { isCoinMargined } from './contracts'

/** One pending futures order. */
export interface FuturesEntrust {
  id: string
  symbol: string
  /** 0 long, 1 short. */
  direction: number
  /** 0 market, 1 limit, 2 stop-market. */
  type: number
  entrustPrice: number
  /** Where a stop order begins; 0 for others. */
  triggerPrice: number
  volume: number
  leverage: number
  /** 1 isolated, anything else cross. */
  patterns: number
  margin: number
  settleCoin: string
  contractType: 0 | 1
}

export function normalizeEntrust(raw: unknown): FuturesEntrust {
  const { value, number, text, coin } = reader(raw)
  const settleCoin = coin('settleCoin', 'settle_coin')
  return {
    id: text(['id']),
    symbol: text(['symbol', 'coinSymbol'], '--'),
    direction: number(['direction']),
    // A market order is 0, so only a missing type becomes limit.
    type: value('type') === undefined ? 1 : number(['type']),
    entrustPrice: number(['entrustPrice']),
    triggerPrice: number(['triggerPrice', 'trigger_price']),
    volume: number(['volume']),
    leverage: number(['leverage'], 1),
    patterns: number(['patterns']),
    margin: number(['principalAmount']),
    settleCoin,
    // The row's own `type` is that of the order and says nothing about the contract.
    contractType: isCoinMargined(settleCoin, value('contractType', 'contract_type')) ? 1 : 0,
  }
}
