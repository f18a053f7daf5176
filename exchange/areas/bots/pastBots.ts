/*
 * Gives the demo account a past with bots: a SOL grid that has stopped, with made-up fills and a
 * profit curve, and an ETH recurring buy. Both come from the engine through `add`, which then
 * backdates them. The order matters for the grid, since its curve is noted from `startedAt`, which
 * is set only after the orders.
 */
import Big from 'big.js'
import type { Exchange } from '../../exchange.ts'
import { botsOf } from './botEngine.ts'
import type { Bot, BotOrder, Strategy } from './botRecords.ts'

const HOUR = 3_600_000

/** What the demo account did with bots before the exchange was opened. None of them runs, so none ties up money. */
export function rememberBots(exchange: Exchange): void {
  const engine = botsOf(exchange)
  const { prices, demo } = exchange

  function add(coin: string, type: Strategy['type'], params: Strategy['params'], hoursAgo: number): Bot {
    const bot = engine.add(demo, {
      ...{ type, params, symbol: `${coin}/USDT`, baseCoin: coin, quoteCoin: 'USDT' },
    })
    bot.createdAt = exchange.now() - hoursAgo * HOUR
    return bot
  }
  const at = (coin: string, share: number) => new Big(prices.of(coin)).times(share).round(4).toFixed()

  const grid = add(
    'SOL',
    'SPOT_GRID',
    { lowerPrice: at('SOL', 0.9), upperPrice: at('SOL', 1.1), gridCount: '12', perGridQuote: '50' },
    300,
  )
  const price = new Big(prices.of('SOL'))
  // Even places buy and odd ones sell, which makes seven pairs. At a price of 100, a pair buys
  // 0.34 at 97.5 and sells at 99, a gain of 0.51.
  grid.past = Array.from({ length: 14 }, (_, place): BotOrder => {
    const isSale = place % 2 === 1
    const level = price.times(isSale ? 0.99 : 0.975).round(2)
    const qty = new Big('0.34')
    const cost = qty.times(level)
    return {
      ...{ id: 870_101 + place, side: isSale ? 'SELL' : 'BUY', price: level, qty, filled: qty, cost },
      ...{ fee: new Big(0), state: 'FILLED' },
    }
  })
  const { net } = engine.analyticsOf(grid)
  Object.assign(grid, {
    state: 'STOPPED',
    cap: new Big(600),
    startPrice: price.times(0.98),
    startedAt: grid.createdAt + HOUR,
    stoppedAt: grid.createdAt + 60 * HOUR,
  })
  // Notes 25 points that climb from 0 towards `net`, with a sine of at most 0.25 laid over them.
  for (let hour = 0; hour <= 48; hour += 2)
    engine.note(grid, net.times(hour / 48).plus(Math.sin(hour) / 4), grid.startedAt! + hour * HOUR)

  add('ETH', 'RECURRING_BUY', { perBuyQuote: '20', intervalSeconds: '86400' }, 5)
}
