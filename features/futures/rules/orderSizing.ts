import Big from 'big.js'
import { divideDown, plain, readDecimal } from '#/core/format/amount'
import type { FuturesPosition } from './positions'

/** Balances, prices and rates come as numbers or as text; `readDecimal` makes exact decimals of both. */
type Decimal = Big | string | number | null | undefined

/** What the slider puts into the amount field. */
export interface SizedAmount {
  /** "" when nothing can be bought or sold. */
  amount: string
  pctActive: number | undefined
}
const nothing: SizedAmount = { amount: '', pctActive: undefined }

export interface FuturesSizing {
  pct: number
  /** Coin-margined: sized in whole contracts. */
  inverse: boolean
  availBalance: Decimal
  availBalanceCoin: Decimal
  /** Margin and fee of one coin-margined contract. */
  contractCostCoin: Decimal
  effPrice: Decimal
  leverage: Decimal
  feeRate: Decimal
}

/** The largest order that margin and opening fee leave room for; nothing while price or contract cost are missing. */
export function maxOpenSize({
  inverse,
  availBalance,
  availBalanceCoin,
  contractCostCoin,
  effPrice,
  leverage,
  feeRate,
}: Omit<FuturesSizing, 'pct'>) {
  return inverse
    ? sizeInContracts(readDecimal(availBalanceCoin), contractCostCoin)
    : sizeInCoins(readDecimal(availBalance), effPrice, leverage, feeRate)
}

function sizeInContracts(balance: Big, contractCostCoin: Decimal) {
  const cost = readDecimal(contractCostCoin)
  return cost.gt(0) ? divideDown(balance, cost, 0) : undefined
}

function sizeInCoins(balance: Big, effPrice: Decimal, leverage: Decimal, feeRate: Decimal) {
  const price = readDecimal(effPrice)
  if (!price.gt(0)) return undefined
  const times = readDecimal(leverage)
  const costOfOne = price.times(times.times(readDecimal(feeRate)).plus(1))
  return divideDown(balance.times(times), costOfOne, 8)
}

export function sizeMobileFuturesByPercent(order: FuturesSizing): SizedAmount {
  const { pct } = order
  if (!(pct > 0)) return nothing
  const share = (balance: Decimal) => readDecimal(balance).times(readDecimal(pct)).div(100)
  const size = maxOpenSize({
    ...order,
    availBalance: share(order.availBalance),
    availBalanceCoin: share(order.availBalanceCoin),
  })
  return size?.gt(0) ? { amount: plain(size), pctActive: pct } : nothing
}

/** A share of what is open in one contract: of the larger side, where people hold both. */
export function sizeClosing(
  held: readonly Pick<FuturesPosition, 'direction' | 'volume'>[],
  inverse: boolean,
  pct: number,
): SizedAmount {
  const [long, short] = [0, 1].map((side) =>
    held.reduce((sum, { direction, volume }) => (direction === side ? sum.plus(volume) : sum), new Big(0)),
  )
  const whole = long!.gt(short!) ? long! : short!
  const size = divideDown(whole.times(pct), new Big(100), inverse ? 0 : 8)
  return size.gt(0) ? { amount: plain(size), pctActive: pct } : nothing
}
