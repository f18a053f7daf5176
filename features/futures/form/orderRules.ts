import type Big from 'big.js'
import { asSent, positive } from '#/core/format/amount'
import {
  allowedOrderTypes,
  isInverse,
  marginCoinOf,
  type ContractSpec,
  type FuturesOrderType,
} from '#/features/futures/rules/contracts'
import { snapLeverage } from '#/features/futures/rules/leverage'
import { effectiveMarginMode, type MarginMode } from '#/features/futures/rules/marginModes'
import { baseOf } from '#/features/futures/rules/pairs'

export type Side = 'long' | 'short'

export interface OrderDraft {
  /** Reduces what is open, instead of opening. */
  closing: boolean
  /** The side of the last button pressed. */
  side: Side
  orderType: FuturesOrderType
  /** The user's own choices, which hold again for the next contract that allows them. */
  chosenMode: MarginMode
  chosenLeverage: number
  /** The mode of the next order: the chosen one where it is allowed, else the other. */
  marginMode: MarginMode
  /** The leverage of the next order: the allowed one nearest to the chosen. */
  leverage: number
  price: string
  trigger: string
  /** Coins, or contracts when coin-margined. */
  amount: string
  /** The share that the slider sized the amount by: of the balance or, in close mode, of the open position. */
  percent: number | undefined
  /** The `buyingPower` that `percent` is a share of. */
  sizedFrom?: number
  /** When opening: whether take-profit and stop-loss are shown and sent. */
  levelsOn: boolean
  takeProfit: string
  stopLoss: string
}

/** The fields that are emptied after an order, and for another contract. */
export const untouched = { trigger: '', amount: '', percent: undefined, takeProfit: '', stopLoss: '' }

/** Like `untouched`, but a level typed while the order was being sent stays: the position doesn't have it yet. */
export const afterOrder = (sent: OrderDraft, now: OrderDraft): typeof untouched => ({
  ...untouched,
  takeProfit: now.takeProfit === sent.takeProfit ? '' : now.takeProfit,
  stopLoss: now.stopLoss === sent.stopLoss ? '' : now.stopLoss,
})

/** The parts of the draft that a contract limits, as it allows them; as chosen until the contract is known. */
export function fitDraft(
  draft: OrderDraft,
  contract: ContractSpec | undefined,
  assetMode: string | undefined,
): Pick<OrderDraft, 'leverage' | 'marginMode' | 'orderType'> {
  const { chosenLeverage: leverage, chosenMode: marginMode, orderType } = draft
  if (!contract) return { leverage, marginMode, orderType }
  return {
    leverage: contract.leverageList.length > 0 ? snapLeverage(leverage, contract.leverageList) : leverage,
    marginMode: effectiveMarginMode(marginMode, contract, assetMode),
    orderType: allowedOrderTypes(contract).includes(orderType) ? orderType : 'market',
  }
}

/** Where an order is to fill: a limit at its price, a stop at its trigger. Undefined for one at the market. */
export const ownPrice = ({ orderType, price, trigger }: OrderDraft): Big | undefined =>
  orderType === 'market' ? undefined : positive(orderType === 'limit' ? price : trigger)

/** What an order's cost is worked out from: its own price, or the market's. 0 while there is none. */
export const effectivePrice = (draft: OrderDraft, markPrice: number): number =>
  ownPrice(draft)?.toNumber() ?? markPrice

export interface Market {
  /** 0 while it is not known. */
  markPrice: number
  lastPrice: number
}

export type OrderProblem = 'amount' | 'price' | 'trigger' | 'noMarketPrice' | LevelProblem
type LevelProblem = 'tpAboveLong' | 'slBelowLong' | 'tpBelowShort' | 'slAboveShort'

/** The first thing that keeps this order from being sent. */
export function checkOrder(
  draft: OrderDraft,
  contract: ContractSpec,
  market: Market,
): OrderProblem | undefined {
  const { closing, orderType, amount, price, trigger } = draft
  const size = positive(amount)
  // Coin-margined orders are in whole contracts.
  if (!size || (isInverse(contract) && !size.eq(size.round(0, 0)))) return 'amount'
  if (closing) return undefined
  if (orderType === 'limit' && !positive(price)) return 'price'
  if (orderType === 'stop-market' && !positive(trigger)) return 'trigger'
  // Opening needs a known price. Closing needs none, and has returned above.
  if (orderType === 'market' && !(entryPrice(draft, market) > 0)) return 'noMarketPrice'
  return draft.levelsOn ? checkLevels(draft, entryPrice(draft, market)) : undefined
}

/** The price at which the position will open, as far as it is known. */
const entryPrice = (draft: OrderDraft, { markPrice, lastPrice }: Market): number =>
  effectivePrice(draft, markPrice) || lastPrice

function checkLevels(
  { side, takeProfit, stopLoss }: OrderDraft,
  entry: number,
): 'price' | LevelProblem | undefined {
  const [profit, loss] = [positive(takeProfit), positive(stopLoss)]
  if ((takeProfit.trim() && !profit) || (stopLoss.trim() && !loss)) return 'price'
  if (!(entry > 0)) return undefined
  if (side === 'long')
    return profit?.lte(entry) ? 'tpAboveLong' : loss?.gte(entry) ? 'slBelowLong' : undefined
  return profit?.gte(entry) ? 'tpBelowShort' : loss?.lte(entry) ? 'slAboveShort' : undefined
}

/** The text of the field that can't be read, where that is the problem. */
export function wrongText(
  problem: OrderProblem,
  { orderType, amount, price, trigger, takeProfit, stopLoss }: OrderDraft,
): string {
  if (problem === 'amount') return amount
  if (problem === 'trigger') return trigger
  if (orderType === 'limit' && !positive(price)) return price
  return takeProfit.trim() && !positive(takeProfit) ? takeProfit : stopLoss
}

const typeCodes: Record<FuturesOrderType, string> = { market: '0', limit: '1', 'stop-market': '2' }

/** The fields of the request. */
export function orderFields(pair: string, draft: OrderDraft, contract: ContractSpec): Record<string, string> {
  const { closing, side, orderType, leverage, marginMode, amount, price, trigger } = draft
  const inverse = isInverse(contract)
  const takeProfit = draft.levelsOn && asSent(draft.takeProfit)
  const stopLoss = draft.levelsOn && asSent(draft.stopLoss)
  return {
    contractCoinId: contract.id,
    direction: side === 'long' ? '0' : '1',
    type: closing ? '0' : typeCodes[orderType],
    leverage: String(leverage),
    marginMode,
    volume: inverse ? positive(amount)!.toFixed() : asSent(amount),
    currency_name: inverse ? marginCoinOf(contract) : baseOf(pair),
    ...(closing
      ? { reduceOnly: 'true' }
      : {
          ...(orderType === 'limit' && { entrustPrice: asSent(price) }),
          ...(orderType === 'stop-market' && { entrustPrice: '0', triggerPrice: asSent(trigger) }),
          ...(takeProfit && { targetProfitPrice: takeProfit }),
          ...(stopLoss && { stopLossPrice: stopLoss }),
        }),
  }
}
