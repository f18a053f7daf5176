import { readText } from '#/core/answers/readAnswer'
import { reader, toNumber } from '#/core/answers/rowReader'
import { parseLeverageList } from './leverage'

/**
 * One futures contract. USDT-margined ones (type 0) are sized in coins and settled in USDT; coin-margined ones (type 1)
 * are sized in whole contracts of a fixed dollar value and settled in their own coin.
 */
export interface ContractSpec {
  /** Sent with orders as `contractCoinId`. */
  id: string
  type: 0 | 1
  /** Dollars that one coin-margined contract stands for. */
  contractFace: number
  settleCoin: string
  marginCoin: string
  coinScale: number
  /** A coin-margined contract is listed with the price of this coin against USDT. */
  coinSymbol: string
  baseSymbol: string
  limitStopEnabled: boolean
  crossInverseEnabled: boolean
  marginAdjustEnabled: boolean
  isolatedEnabled: boolean
  leverageList: number[]
}

export function mapContractSpec(raw: unknown): ContractSpec {
  const { value, number, text, coin, flag } = reader(raw)
  return {
    id: text(['id']),
    type: number(['type']) === 1 ? 1 : 0,
    contractFace: number(['contractFace', 'contract_face']),
    settleCoin: coin('settleCoin', 'settle_coin', 'marginCoin'),
    marginCoin: coin('marginCoin', 'margin_coin', 'settleCoin'),
    coinScale: number(['coinScale', 'coin_scale'], 2),
    coinSymbol: coin('coinSymbol', 'coin_symbol', 'settleCoin', 'settle_coin'),
    baseSymbol: coin('baseSymbol', 'base_symbol'),
    limitStopEnabled: flag('limitStopEnabled', 'limit_stop_enabled'),
    crossInverseEnabled: flag('crossInverseEnabled', 'cross_inverse_enabled'),
    marginAdjustEnabled: flag('marginAdjustEnabled', 'margin_adjust_enabled'),
    isolatedEnabled: value('isolatedEnabled') === true,
    leverageList: parseLeverageList(value('leverage', 'leverage_list')),
  }
}

export type MaybeContract = ContractSpec | null | undefined

export const isInverse = (contract: MaybeContract): boolean => contract?.type === 1

export const marginCoinOf = (contract: MaybeContract): string =>
  contract?.marginCoin || contract?.settleCoin || 'USDT'

export type FuturesOrderType = 'market' | 'limit' | 'stop-market'

export function allowedOrderTypes(contract: MaybeContract): FuturesOrderType[] {
  return isInverse(contract) && !contract?.limitStopEnabled ? ['market'] : ['market', 'limit', 'stop-market']
}

/**
 * Whether a position, order or past order belongs to a coin-margined contract: its rows say so by their settle coin, by
 * the type of the contract, or by both.
 */
export const isCoinMargined = (settleCoin: unknown, contractType: unknown): boolean =>
  !['', 'USDT'].includes(readText(settleCoin).trim().toUpperCase()) || toNumber(contractType) === 1

/** The contract of a position, found by its id where possible: symbols are written in several ways. */
export function contractOf(
  {
    contractId,
    pairSymbol,
    symbol,
  }: { contractId?: number | undefined; pairSymbol?: string | undefined; symbol: string },
  contracts: Readonly<Record<string, ContractSpec>> | undefined,
): ContractSpec | undefined {
  if (!contracts) return undefined
  const byId =
    contractId === undefined
      ? undefined
      : Object.values(contracts).find(({ id }) => id === String(contractId))
  return byId ?? (pairSymbol === undefined ? undefined : contracts[pairSymbol]) ?? contracts[symbol]
}
