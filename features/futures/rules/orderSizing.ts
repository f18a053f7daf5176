import Big from 'big.js'
import { plain, readDecimal } from '#/core/format/amount'

/** Balances, prices and rates come as numbers or as text; both are worked with digit by digit. */
type Decimal = Big | string | number | null | undefined
const decimal = (value: Decimal): Big => (value instanceof Big ? value : readDecimal(value))

/** Cut, never rounded up: an order may not cost more than there is. */
function divideDown(value: Big, divisor: Big, decimals: number): Big {
  const Cutting = Big()
  Cutting.DP = decimals
  Cutting.RM = Big.roundDown
  return new Big(new Cutting(value.toFixed()).div(divisor.toFixed()).toFixed())
}

/** What a tap on the slider puts into the amount field. */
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
    ? sizeInContracts(decimal(availBalanceCoin), contractCostCoin)
    : sizeInCoins(decimal(availBalance), effPrice, leverage, feeRate)
}

function sizeInContracts(balance: Big, contractCostCoin: Decimal) {
  const cost = decimal(contractCostCoin)
  return cost.gt(0) ? divideDown(balance, cost, 0) : undefined
}

function sizeInCoins(balance: Big, effPrice: Decimal, leverage: Decimal, feeRate: Decimal) {
  const price = decimal(effPrice)
  if (!price.gt(0)) return undefined
  const times = decimal(leverage)
  const costOfOne = price.times(times.times(decimal(feeRate)).plus(1))
  return divideDown(balance.times(times), costOfOne, 8)
}

export function sizeMobileFuturesByPercent(order: FuturesSizing): SizedAmount {
  const { pct } = order
  if (!(pct > 0)) return nothing
  const share = (balance: Decimal) => decimal(balance).times(decimal(pct)).div(100)
  const size = maxOpenSize({
    ...order,
    availBalance: share(order.availBalance),
    availBalanceCoin: share(order.availBalanceCoin),
  })
  return size?.gt(0) ? { amount: plain(size), pctActive: pct } : nothing
}

export interface SpotSizing {
  pct: number
  side: string
  quoteBalance: Decimal
  baseBalance: Decimal
  effectivePrice: Decimal
  /** What the dearest fee takes, so that everything can be spent and the fee still be paid. */
  reserveFeeRate: Decimal
}

export function sizeMobileSpotByPercent({
  pct,
  side,
  quoteBalance,
  baseBalance,
  effectivePrice,
  reserveFeeRate,
}: SpotSizing): SizedAmount {
  if (!(pct > 0)) return nothing
  const price = side === 'buy' ? decimal(effectivePrice) : decimal(1)
  const balance = decimal(side === 'buy' ? quoteBalance : baseBalance)
  if (!price.gt(0) || !balance.gt(0)) return nothing
  const withFee = decimal(reserveFeeRate).plus(1)
  const share = balance.times(decimal(pct)).div(100)
  const spend = side === 'buy' ? share.round(2, 0) : share
  const size = pct === 100 ? divideDown(balance, withFee.times(price), 6) : divideDown(spend, price, 6)
  return size.gt(0) ? { amount: plain(size), pctActive: pct } : nothing
}
