/*
 * Checks a form, replays one strategy over its list of prices and reports how the money would have
 * fared. The chosen play first reads its parameters and returns a step function, which run calls
 * once per price in order. The step trades only through the deal's buy and sell, and these keep
 * money, coins, cost and fees in the purse consistent. The equity after each step forms the curve
 * from which drawdown and the other figures are derived.
 */
import { refuse, type Exchange } from '../../exchange.ts'

const USUAL_FEE = 0.001

/** A purse that buys and sells at the prices of a series. */
interface Purse {
  money: number
  coins: number
  /** What the coins have cost. */
  cost: number
  /**
   * Profit of the sales after the fees of both sides, since cost already contains the buying fee.
   */
  realized: number
  fees: number
  trades: number
  wins: number
  /**
   * Kept apart from trades, which counts purchases too, because the win rate is a share of the
   * sales alone.
   */
  sales: number
}

/** Replays a strategy over a series of prices. Nothing is traded. */
export default function backtest(exchange: Exchange): void {
  exchange.post(
    '/tx/bot/backtest/run',
    {
      session: 'optional',
      form: ['strategyType', 'symbol', 'params', 'startingQuote', 'priceSeries', 'feeRate?'],
    },
    ({ form }) => {
      const play = plays[form.strategyType!]
      if (!play) throw refuse(500, 'This strategy cannot be backtested')
      const series = readSeries(form.priceSeries!)
      const start = Number(form.startingQuote)
      const rate = form.feeRate === undefined ? USUAL_FEE : Number(form.feeRate)
      // Written as a negation so that NaN, from text that is no number, is refused as well. The
      // rate below is checked the same way.
      if (!(start > 0)) throw refuse(500, 'The starting capital must be above 0')
      if (!(rate >= 0 && rate < 0.1)) throw refuse(500, 'The fee rate must be between 0 and 0.1')
      return run(play, JSON.parse(form.params!) as Record<string, string>, series, start, rate)
    },
  )
}

function readSeries(text: string): number[] {
  let list: unknown
  try {
    list = JSON.parse(text)
  } catch {
    // Broken JSON ends up as an empty list and gets the same refusal as a series that is too
    // short. An entry without a usable price becomes NaN and fails the test below.
    list = undefined
  }
  const closes = Array.isArray(list) ? list.map(closeOf) : []
  if (closes.length < 10 || !closes.every((price) => price > 0 && price < Infinity))
    throw refuse(500, 'The price series needs 10 prices or more, as a JSON array')
  return closes
}

/** The price of an entry, which is a plain price, or a candle as a list or an object. */
const closeOf = (entry: unknown): number =>
  Number(
    Array.isArray(entry)
      ? entry[entry.length > 4 ? 4 : 3]
      : typeof entry === 'object' && entry !== null
        ? ((entry as Record<string, unknown>).close ?? (entry as Record<string, unknown>).c)
        : entry,
  )

/**
 * Works in two stages: the outer call reads and checks the parameters once, the inner function
 * runs per price. What a strategy remembers lives in between, so each run starts fresh.
 */
type Play = (read: (name: string) => number) => (price: number, at: number, deal: Deal) => void
interface Deal {
  purse: Purse
  buy(money: number, price: number): number
  sell(coins: number, price: number): void
}

function run(play: Play, params: Record<string, string>, series: number[], start: number, rate: number) {
  const purse: Purse = { money: start, coins: 0, cost: 0, realized: 0, fees: 0, trades: 0, wins: 0, sales: 0 }
  const deal: Deal = {
    purse,
    buy(money, price) {
      // The fee comes on top: 100 at a rate of 0.001 needs 100.1 in the purse. Too little money is
      // no error; the purchase is left out and the 0 tells the strategy so.
      if (!(money > 0) || money * (1 + rate) > purse.money) return 0
      purse.money -= money * (1 + rate)
      purse.fees += money * rate
      purse.coins += money / price
      purse.cost += money * (1 + rate)
      purse.trades++
      return money / price
    },
    sell(coins, price) {
      // The small tolerance lets a full sale through when rounding has left the purse a trace
      // below the sum of its purchases.
      if (!(coins > 0) || coins > purse.coins * 1.0000001) return
      // Uses the average cost and must come before coins and cost shrink. With 2 coins that cost
      // 200, selling 1 at 120 and a rate of 0.001 earns 119.88 against 100, so 19.88 is realized.
      const cost = (purse.cost * coins) / purse.coins
      const earned = coins * price * (1 - rate)
      purse.money += earned
      purse.fees += coins * price * rate
      purse.cost -= cost
      purse.coins -= coins
      purse.realized += earned - cost
      purse.trades++
      purse.sales++
      if (earned > cost) purse.wins++
    },
  }
  const read = (name: string): number => {
    const value = Number(params[name])
    // A missing parameter turns into NaN and is refused here, too.
    if (!(value > 0)) throw refuse(500, `${name} must be above 0`)
    return value
  }
  const step = play(read)
  const equityCurve = series.map((price, at) => {
    // The step trades first, so the curve shows the equity after the trades at this price. Coins
    // still held count at the full price, without a selling fee.
    step(price, at, deal)
    return rounded(purse.money + purse.coins * price)
  })

  const last = series.at(-1)!
  const finalEquity = equityCurve.at(-1)!
  // The peak starts at the starting capital, so a loss at the first price already counts. A rise
  // from 1000 to 1100 and a fall to 990 make a drawdown of 0.1.
  let [peak, drawdown] = [start, 0]
  for (const equity of equityCurve) {
    peak = Math.max(peak, equity)
    drawdown = Math.max(drawdown, 1 - equity / peak)
  }
  // The slice shifts the index by one, so equityCurve[at] is the value just before each equity.
  const changes = equityCurve.slice(1).map((equity, at) => equity / equityCurve[at]! - 1)
  const mean = changes.reduce((sum, change) => sum + change, 0) / changes.length
  // It is 0 when the equity never moves, for instance without a trade, and then sharpe is null
  // instead of a division by zero.
  const deviation = Math.sqrt(changes.reduce((sum, change) => sum + (change - mean) ** 2, 0) / changes.length)
  return {
    finalEquity,
    netPnl: rounded(finalEquity - start),
    realizedPnl: String(rounded(purse.realized)),
    unrealizedPnl: rounded(purse.coins * last - purse.cost),
    totalReturnPct: String(finalEquity / start - 1),
    maxDrawdownPct: drawdown,
    sharpe: deviation > 0 ? (mean / deviation) * Math.sqrt(changes.length) : null,
    winRate: purse.sales > 0 ? purse.wins / purse.sales : null,
    tradeCount: purse.trades,
    totalFees: rounded(purse.fees),
    seriesLength: series.length,
    equityCurve,
  }
}

const rounded = (value: number) => Number(value.toFixed(6))

const plays: Record<string, Play> = {
  RECURRING_BUY(read) {
    // Fractions are cut off and 1 is the least: 0.5 would become 0, and a remainder by 0 is NaN,
    // so nothing would ever be bought.
    const [every, amount] = [Math.max(1, Math.floor(read('intervalSteps'))), read('perBuyQuote')]
    return (price, at, { buy }) => {
      if (at % every === 0) buy(amount, price)
    }
  },

  SPOT_GRID(read) {
    const [lower, upper, amount] = [read('lowerPrice'), read('upperPrice'), read('perGridQuote')]
    const count = Math.floor(read('gridCount'))
    if (upper <= lower || count < 2 || count > 200) throw refuse(500, 'This grid has no levels')
    // Both ends are levels: 100 to 200 with a count of 5 gives 100, 125, 150, 175 and 200. A count
    // of 1 would divide by zero, hence the minimum of 2 above.
    const levels = Array.from({ length: count }, (_, at) => lower + ((upper - lower) * at) / (count - 1))
    const held = levels.map(() => 0)
    let before: number | undefined
    return (price, _at, { buy, sell }) => {
      // The top level is left out because it serves only as the selling price of the one below it.
      levels.slice(0, -1).forEach((level, at) => {
        const next = levels[at + 1]!
        // Each level holds one purchase at most and sells it at the next level's price. With
        // levels 125 and 150, a fall from 130 to 120 buys at 125, and a later price of 155 sells
        // at 150. The first price buys nothing, as there is no earlier one to have crossed from.
        if (held[at]! > 0 && price >= next) {
          sell(held[at]!, next)
          held[at] = 0
        } else if (held[at] === 0 && before !== undefined && before > level && price <= level)
          held[at] = buy(amount, level)
      })
      before = price
    }
  },

  DCA(read) {
    const [base, safety, most] = [read('baseOrderQuote'), read('safetyOrderQuote'), read('maxSafetyOrders')]
    const [deviation, profit] = [read('priceDeviationPct') / 100, read('takeProfitPct') / 100]
    // The price of the first order, and the safety orders used since. Thresholds count from that
    // price and not from the average: with an entry at 100 and a deviation of 2 percent they lie
    // at 98, 96 and 94.
    let [entry, used] = [0, 0]
    return (price, _at, { purse, buy, sell }) => {
      // Compares with a tiny amount instead of 0, since rounding may leave a trace of coins after
      // a full sale. A new round then begins at the next price.
      if (purse.coins < 1e-12) {
        if (buy(base, price) > 0) [entry, used] = [price, 0]
      } else if (price >= (purse.cost / purse.coins) * (1 + profit)) sell(purse.coins, price)
      else if (used < most && price <= entry * (1 - deviation * (used + 1)) && buy(safety, price) > 0) used++
    }
  },
}
