/*
 * Takes stakes on the price of a coin or stock, and pays them out once their time has run out.
 * place checks the wish, takes the stake from the options wallet and adds a trade; settle goes
 * through the same array, sets the closing price and pays. It runs every 500 ms and may also be
 * called by hand, since a closing price other than 0 marks a trade as done.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { move, type Person } from '../../people.ts'
import { stocksOf } from './stockMarket.ts'

/** A stake on where a price will be when the time has run out. */
export interface OptionTrade {
  id: number
  person: Person
  isStock: boolean
  /** A coin or a stock. */
  symbol: string
  isUp: boolean
  seconds: number
  stake: Big
  openPrice: number
  createdAt: number
  /** 0 until it has been settled. */
  closePrice: number
  /** What was won, or the lost stake with a minus; 0 when the price has not moved. */
  profit: Big
}

/**
 * profitRatio is a percentage of the stake, held as a number or a text, so it has to go through
 * Number() before sums.
 */
export const durations = [
  { id: 1, seconds: 30, profitRatio: 85 },
  { id: 2, seconds: 60, profitRatio: '85' },
  { id: 3, seconds: 120, profitRatio: 88 },
  { id: 4, seconds: 300, profitRatio: 90 },
]

interface OptionEngine {
  trades: OptionTrade[]
  place(wish: Pick<OptionTrade, 'person' | 'isStock' | 'symbol' | 'isUp' | 'seconds' | 'stake'>): void
  settle(): void
}
const engines = new WeakMap<Exchange, OptionEngine>()

/**
 * Each exchange gets one engine, made on the first call. Later calls must find it again, or trades
 * would be split over several arrays and timers.
 */
export function optionsOf(exchange: Exchange): OptionEngine {
  const known = engines.get(exchange)
  if (known) return known
  const trades: OptionTrade[] = []
  // An unknown stock costs 0 here, which place takes for a closed market.
  const priceOf = ({ isStock, symbol }: Pick<OptionTrade, 'isStock' | 'symbol'>) =>
    isStock
      ? (stocksOf(exchange).find(({ code }) => code === symbol)?.close ?? 0)
      : exchange.prices.of(symbol)

  const engine: OptionEngine = {
    trades,
    place(wish) {
      const { person, stake, seconds } = wish
      const openPrice = priceOf(wish)
      if (!openPrice) throw refuse(500, 'This market is closed')
      if (!durations.some((one) => one.seconds === seconds)) throw refuse(500, 'No such duration')
      if (stake.lt(1)) throw refuse(500, 'The smallest stake is 1 USDT')
      // Trades stay in the array after settling, so its length gives unique ids: 9300, 9301 and so
      // on. Removing trades would make ids repeat.
      const id = 9300 + trades.length
      // The stake is taken before the trade is recorded, so a refused move leaves no trade behind.
      if (!move(person, 'options', 'USDT', stake.neg(), { kind: 'OPTION_STAKE', number: id }))
        throw refuse(500, 'Insufficient balance')
      trades.push({ ...wish, id, openPrice, createdAt: exchange.now(), closePrice: 0, profit: new Big(0) })
    },
    settle() {
      for (const trade of trades) {
        const { person, id, stake, seconds, isUp, openPrice } = trade
        // Settled trades are stepped over, which keeps a second call from paying twice.
        if (trade.closePrice || exchange.now() < trade.createdAt + seconds * 1000) continue
        // With no price to be had, the trade closes at its opening price. That counts as no
        // change, and the stake goes back.
        trade.closePrice = priceOf(trade) || openPrice
        const change = (trade.closePrice - openPrice) * (isUp ? 1 : -1)
        const percent = Number(durations.find((one) => one.seconds === seconds)!.profitRatio)
        // A stake of 10 at 85 percent wins 8.5, and 18.5 is paid. A loss gives -10 and pays
        // nothing; an unmoved price gives 0 and returns the 10.
        trade.profit = change > 0 ? stake.times(percent).div(100) : change < 0 ? stake.neg() : new Big(0)
        const paid = stake.plus(trade.profit)
        if (paid.gt(0)) move(person, 'options', 'USDT', paid, { kind: 'OPTION_PAYOUT', number: id })
      }
    },
  }
  engines.set(exchange, engine)
  exchange.every(500, engine.settle)
  return engine
}
