import { exactNumber, readBareList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { parseUtcMs } from '#/core/format/time'

export interface DualProduct {
  /** As the exchange writes it: an order names its product in the same way. */
  id: unknown
  name: string
  /** The coin that is paid in, and the one that it may come back in. */
  investCoin: string
  altCoin: string
  /** False: it buys low. */
  sellsHigh: boolean
  status: string
  /** The target price; `strikeUnit` names its coin. */
  strike: number
  /** A fraction: 0.12 is 12 % a year. */
  apy: number
  tenorDays: number
  soldCap: number
  soldCurrent: number
  minAmount: number
  maxAmountPerUser: number | undefined
  currentPrice: number | undefined
  /** People can subscribe from `opensAt` until `closesAt`; all times are in milliseconds. */
  opensAt: number | undefined
  closesAt: number | undefined
  settlesAt: number | undefined
  /** The coin whose price decides; products are filtered and grouped by it. */
  coin: string
}

/** A price of 0 means that there is none. */
const readPrice = (value: unknown): number | undefined => {
  const price = exactNumber(value)
  return price !== undefined && price > 0 ? price : undefined
}

function readTime(value: unknown): number | undefined {
  const time = exactNumber(value) ?? parseUtcMs(value)
  return Number.isNaN(time) ? undefined : time
}

export const readDualProducts = (answer: unknown): DualProduct[] =>
  readBareList(answer).map((row) => {
    const [investCoin, altCoin] = [readText(row.investCoin), readText(row.altCoin)]
    const sellsHigh = readText(row.direction).toUpperCase() === 'SELL_HIGH'
    return {
      id: row.id,
      name: readText(row.name),
      investCoin,
      altCoin,
      sellsHigh,
      status: readText(row.status).toUpperCase(),
      strike: readNumber(row.strike),
      apy: readNumber(row.apy),
      tenorDays: readNumber(row.tenorDays),
      soldCap: readNumber(row.soldCap),
      soldCurrent: readNumber(row.soldCurrent),
      minAmount: readNumber(row.minAmount),
      maxAmountPerUser: row.maxAmountPerUser == null ? undefined : readNumber(row.maxAmountPerUser),
      currentPrice: readPrice(row.currentPrice),
      opensAt: readTime(row.subscribeStart),
      closesAt: readTime(row.subscribeEnd),
      settlesAt: readTime(row.settleTime),
      coin: (sellsHigh ? investCoin : altCoin).toUpperCase(),
    }
  })

/** By the product's id; null where there is no price now. */
export type DualPrices = Readonly<Record<string, number | null>>

export const readDualPrices = (answer: unknown): DualPrices =>
  Object.fromEntries(
    readBareList(answer)
      .filter(({ id }) => id != null)
      .map(({ id, currentPrice }) => [Number(id), readPrice(currentPrice) ?? null]),
  )

export const latestPrice = (prices: DualPrices, { id, currentPrice }: DualProduct): number | undefined => {
  const latest = prices[Number(id)]
  return latest === undefined ? currentPrice : (latest ?? undefined)
}

export interface DualOrder {
  id: string
  productId: unknown
  investCoin: string
  amount: number
  yieldAmount: number
  /** As the exchange writes it. */
  status: string
  /** '' until it is settled. */
  payoutCoin: string
  payoutAmount: number
}

export const readDualOrder = (row: ServerRecord): DualOrder => ({
  id: readText(row.id),
  productId: row.productId,
  investCoin: readText(row.investCoin),
  amount: readNumber(row.amount),
  yieldAmount: readNumber(row.yieldAmount),
  status: readText(row.status),
  payoutCoin: readText(row.payoutCoin),
  payoutAmount: readNumber(row.payoutAmount),
})
