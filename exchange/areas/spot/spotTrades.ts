/*
 * Invents trades around the current price and keeps the latest ones of each pair on a tape. A tape
 * begins when its pair is first asked for or followed, and a timer then extends it. Both routes
 * and the live channel read the same tapes, so they agree on numbers and prices.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { stepDecimals } from '../../prices.ts'

interface Trade {
  id: number
  price: string
  amount: string
  time: number
  side: 'buy' | 'sell'
}

/** What others trade on the spot pairs, asked for or followed live. */
export default function spotTrades(exchange: Exchange): void {
  const { prices, hub } = exchange
  const tapes = new Map<string, Trade[]>()
  let lastId = 51_200_000

  // Needs a traded symbol, which tapeOf has checked before a tape exists. New trades go to the
  // front.
  function trade(symbol: string, tape: Trade[], time: number): void {
    const { price, turnover } = prices.market(symbol)!
    const tick = 10 ** -stepDecimals(price)
    const side = exchange.random() > 0.5 ? 'buy' : 'sell'
    const size = ((20 + turnover * 0.000002) * exchange.random()) / price
    tape.unshift({
      id: ++lastId,
      price: (price + (side === 'buy' ? tick : -tick)).toFixed(stepDecimals(price)),
      amount: String(Number(size.toPrecision(4))),
      time,
      side,
    })
    // The minimum matters: setting a greater length would leave holes in a short tape.
    tape.length = Math.min(tape.length, 40)
  }

  function tapeOf(symbol: string): Trade[] {
    if (!prices.market(symbol)) throw refuse(500, `${symbol} is not traded`)
    const known = tapes.get(symbol)
    if (known) return known
    const tape: Trade[] = []
    // Counts down because each trade goes to the front: the first is 27 seconds old, the last 0.9.
    for (let ago = 30; ago > 0; ago--) trade(symbol, tape, exchange.now() - ago * 900)
    tapes.set(symbol, tape)
    return tape
  }

  // The prefix has 7 characters, so 'trades.BTC/USDT' leaves 'BTC/USDT'. Unknown pairs are dropped
  // here, or tapeOf would throw inside the timer.
  const isTape = (channel: string) => channel.startsWith('trades.') && prices.market(channel.slice(7))
  const frame = (symbol: string) => ({
    type: 'trades',
    symbol,
    trades: tapeOf(symbol).map(({ id, price, amount, time, side }) => ({
      id,
      price,
      qty: amount,
      time,
      side,
    })),
  })

  exchange.every(500, () => {
    // A draw of 0.95 adds three trades, one of 0.3 or less none.
    for (const [symbol, tape] of tapes)
      for (let more = exchange.random(); more > 0.3; more -= 0.3) trade(symbol, tape, exchange.now())
    for (const channel of hub.channels()) if (isTape(channel)) hub.publish(channel, frame(channel.slice(7)))
  })
  hub.onSubscribe((channel, send) => {
    // A new follower gets the tape at once instead of waiting for the timer.
    if (isTape(channel)) send(frame(channel.slice(7)))
  })

  const open = { session: 'none' as const }
  exchange.get('/market/data/spot/trades', { ...open, query: ['symbol', 'limit'] }, ({ query }) =>
    JSON.stringify(
      tapeOf(query.symbol!)
        .slice(0, Number(query.limit))
        .map(({ id, price, amount, time, side }) => ({
          a: id,
          p: price,
          q: amount,
          T: time,
          isBuyerMaker: side === 'sell',
        })),
    ),
  )
  // Here each trade is its own JSON text inside a list; the route above makes one text of the
  // whole list.
  exchange.get('/market/data/candles/trades', { ...open, query: ['symbol'] }, ({ query }) =>
    tapeOf(query.symbol!).map((one) => JSON.stringify(one)),
  )
}
