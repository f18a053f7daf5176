import Big from 'big.js'
import type { Contract } from './futuresContracts.ts'

export const FUTURES_FEE_RATE = 0.0005
const MAINTENANCE_RATE = 0.005

/** 0 long, 1 short. */
export type Direction = 0 | 1
/** As much as is needed to work out what a position is worth. */
export interface Holding {
  contract: Contract
  direction: Direction
  /** Coins, or contracts when coin-margined. */
  volume: Big
  openPrice: Big
}

export const smaller = (one: Big, other: Big): Big => (one.lt(other) ? one : other)

/** The value in the settle coin. */
export const valueOf = ({ isInverse, face }: Contract, volume: Big, price: Big): Big =>
  isInverse ? volume.times(face).div(price) : volume.times(price)

export const feeOf = (value: Big): Big => value.times(FUTURES_FEE_RATE).round(8, Big.roundDown)

export function profitOf({ contract, direction, volume, openPrice }: Holding, price: Big): Big {
  const change = valueOf(contract, volume, price).minus(valueOf(contract, volume, openPrice))
  // Fewer coins are worth the same dollars when their price has risen.
  const isPaid = (direction === 0) !== contract.isInverse
  return change.times(isPaid ? 1 : -1).round(8)
}

/** The price at which only the maintenance margin is left of `margin`. Undefined when no price gets there. */
export function liquidationPrice(holding: Holding, margin: Big): Big | undefined {
  const { contract, direction, volume, openPrice } = holding
  const sign = direction === 0 ? 1 : -1
  let price: Big
  if (contract.isInverse) {
    const size = volume.times(contract.face)
    const below = size.div(openPrice).plus(margin.times(sign))
    if (below.lte(0)) return undefined
    price = size.times(1 + MAINTENANCE_RATE * sign).div(below)
  } else {
    const above = volume.times(openPrice).minus(margin.times(sign))
    price = above.div(volume.times(1 - MAINTENANCE_RATE * sign))
  }
  return price.gt(0) ? price.round(12) : undefined
}

/** The average entry price of several tickets on the same side of a contract. */
export function averagePrice(holdings: readonly Holding[]): Big {
  const { contract } = holdings[0]!
  const sum = (read: (holding: Holding) => Big) =>
    holdings.reduce((total, holding) => total.plus(read(holding)), new Big(0))
  const volume = sum((one) => one.volume)
  const average = contract.isInverse
    ? volume.div(sum((one) => one.volume.div(one.openPrice)))
    : sum((one) => one.volume.times(one.openPrice)).div(volume)
  return average.round(12)
}
