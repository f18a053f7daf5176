/*
 * Fills the engine with an invented trading history for one person: a series of closings, two open
 * BTC/USDT tickets and one waiting limit order. Prices are derived from the current ones, so the
 * history fits whatever the market starts at. The records go straight into the engine's lists
 * without passing `place` or `close`; past results therefore do not change the balance, and the
 * money for what is still open has to be frozen by hand at the end.
 */
import Big from 'big.js'
import { freeze, type Person } from '../../people.ts'
import type { Prices } from '../../prices.ts'
import type { FuturesEngine, Ticket } from './futuresEngine.ts'
import { feeOf, profitOf, valueOf, type Direction } from './futuresRules.ts'

const DAY = 86_400_000
const zero = new Big(0)

/** Contract, side, volume, gain in per cent of the price, days ago. Without a percentage it was liquidated. */
const past = `
BTC/USDT 0 0.05 2.1 1.2, ETH/USDT 1 0.8 -1.4 2.4, BTC/USDT 1 0.02 - 3.1, SOL/USDT 0 12 3.8 4.6, BTCUSD 0 6 1.7 5.3,
ETH/USDT 0 1.2 2.6 6.8, BTC/USDT 0 0.04 -0.9 8.2, BTCUSD 1 4 -1.2 9.5, SOL/USDT 1 20 - 11.4, BTC/USDT 1 0.06 1.8 13.7,
ETH/USDT 0 0.5 0.7 15.1, BTCUSD 0 9 2.3 17.6, BTC/USDT 0 0.03 1.1 20.2, XRP/USDT 0 900 -2.2 22.9, BTC/USDT 1 0.05 0.6 26.3,
ETH/USDT 1 1.5 -1.9 34, BTC/USDT 0 0.08 4.2 47, BTCUSD 1 5 1.4 58, SOL/USDT 0 30 -3.1 71, ETH/USDT 0 2 5.3 120, BTC/USDT 0 0.1 6.4 210`

/** What somebody traded before the exchange was opened, and still holds. */
export function rememberFutures(
  { futures, prices, now }: { futures: FuturesEngine; prices: Prices; now(): number },
  person: Person,
): void {
  const contractOf = (symbol: string) => futures.contracts.find((one) => one.symbol === symbol)!
  const ticket = (
    id: number,
    symbol: string,
    direction: Direction,
    volume: string,
    openPrice: Big,
  ): Ticket => {
    const contract = contractOf(symbol)
    const value = valueOf(contract, new Big(volume), openPrice)
    // Always 20 times leverage, so the margin is a twentieth of the value. Inverse tickets are
    // isolated and the others cross.
    return {
      id,
      person,
      contract,
      direction,
      type: 'market',
      isolated: contract.isInverse,
      leverage: 20,
      volume: new Big(volume),
      openPrice,
      margin: value.div(20).round(8),
      added: zero,
      openFee: feeOf(value),
      openedAt: now() - 3_600_000,
    }
  }

  past.split(',').forEach((entry, place) => {
    const [symbol = '', direction, volume = '', percent, daysAgo] = entry.trim().split(' ')
    const { coin } = contractOf(symbol)
    // The older the trade, the lower its opening price: 210 days ago gives 1 - 210 / 900, about 77
    // per cent of today's.
    const price = new Big(prices.of(coin)).times(1 - Number(daysAgo) / 900).round(4)
    const isLiquidated = percent === '-'
    // The percentage is the trader's gain, so a short turns it round: -1.4 on side 1 means a price
    // that rose by 1.4 per cent. A liquidated trade counts as a move of 4.5 per cent against it.
    const rise = (isLiquidated ? -4.5 : Number(percent)) * (direction === '0' ? 1 : -1)
    const closePrice = price.times(1 + rise / 100).round(4)
    // Tickets take the odd numbers from 6001 and their closings the even ones from 6002. All stay
    // below the engine's counter, which starts from 7100.
    const closed = ticket(6001 + place * 2, symbol, Number(direction) as Direction, volume, price)
    // Each trade lasted 0.2 days, or 4 hours and 48 minutes.
    closed.openedAt = now() - (Number(daysAgo) + 0.2) * DAY
    futures.closings.push({
      id: 6002 + place * 2,
      ticket: closed,
      price: closePrice,
      profit: isLiquidated ? closed.margin.times(-1) : profitOf(closed, closePrice),
      fee: isLiquidated ? zero : feeOf(valueOf(closed.contract, closed.volume, closePrice)),
      kind: isLiquidated ? 'liquidated' : 'full',
      at: now() - Number(daysAgo) * DAY,
    })
  })

  const entry = new Big(prices.of('BTC'))
  const level = (share: number) => entry.times(share).round(0)
  const first = ticket(7001, 'BTC/USDT', 0, '0.15', entry)
  const second = ticket(7002, 'BTC/USDT', 0, '0.1', entry)
  Object.assign(first, { takeProfit: level(1.014), stopLoss: level(0.985) })
  futures.tickets.push(first, second)
  const price = level(1.011)
  const locked = price.times(0.1).div(20).round(8)
  const { contract, isolated, leverage } = first
  futures.entrusts.push({
    ...{ person, contract, isolated, leverage, direction: 1, type: 'limit', volume: new Big('0.1'), price },
    ...{ id: 7003, status: 'open', locked, waitsForRise: false, createdAt: now() - 1_800_000 },
  })
  // Matches the frozen balance to the two margins and the waiting order. Closing or cancelling
  // them later releases these same sums.
  freeze(person, 'futures', 'USDT', first.margin.plus(second.margin).plus(locked))
}
