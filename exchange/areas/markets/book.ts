import Big from 'big.js'
import { noise } from '../../pastPrices.ts'
import { stepDecimals, type Market } from '../../prices.ts'

/** Price and amount, as decimal text: orders are settled from these. */
export type Level = [price: string, amount: string]
/** Best price first on both sides. */
export interface Book {
  bids: Level[]
  asks: Level[]
}

/**
 * The orders of everybody else on a pair, around its price at this moment. Levels stay where they are while the price
 * walks past them, and their amounts change now and then.
 */
export function bookOf(market: Market, now: number, depth = 100): Book {
  const { price, pair, turnover } = market
  const decimals = stepDecimals(price)
  const tick = 10 ** -decimals
  // A hundred levels reach half a percent away from the price.
  const gap = Math.max(1, Math.round((price * 0.00006) / tick))
  const usual = (Math.min(300, turnover * 0.002) + turnover * 0.00002) / price

  const last = Math.round(price / tick)

  const side = (direction: 1 | -1): Level[] => {
    // There is always an order right beside the last price.
    const spots = [last + direction]
    for (let step = Math.round(last / gap) + direction; spots.length < depth && step > 0; step += direction) {
      // Off the grid's lines, so that the gaps are not all alike.
      const spot = step * gap + Math.floor(noise(pair, step) * gap)
      if ((spot - spots.at(-1)!) * direction > 0) spots.push(spot)
    }
    return spots.map((spot, place) => {
      const moment = Math.floor(now / 3000 + noise(pair, spot) * 20)
      const size = usual * (0.05 - Math.log(1 - noise(`${pair}${spot}`, moment) * 0.98)) * (1 + place / 40)
      return [(spot * tick).toFixed(decimals), Number(size.toPrecision(4)).toFixed(amountDecimals(price))]
    })
  }
  return { bids: side(-1), asks: side(1) }
}

/** What an order would get from these levels now, up to its limit: the rest of it stays open. */
export function sweep(levels: Level[], amount: Big, limit?: Big): { filled: Big; cost: Big } {
  let filled = new Big(0)
  let cost = new Big(0)
  const rising = levels.length > 1 && Number(levels[1]![0]) > Number(levels[0]![0])
  for (const [price, size] of levels) {
    if (filled.gte(amount) || (limit && (rising ? limit.lt(price) : limit.gt(price)))) break
    const part = amount.minus(filled).lt(size) ? amount.minus(filled) : new Big(size)
    filled = filled.plus(part)
    cost = cost.plus(part.times(price))
  }
  return { filled, cost }
}

const amountDecimals = (price: number) => Math.max(0, Math.min(6, Math.ceil(Math.log10(price)) + 2))
