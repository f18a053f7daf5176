/*
 * Samples each coin's price on a timer into one-minute bars, and builds candles of any supported
 * length when a route asks for them. The time before the opening comes from a generated walk, the
 * time after it from the sampled minutes. Bars are first made in the coin's own price and then
 * converted to the pair's quote coin. Two routes serve the result, one as columns with times in
 * seconds, the other as rows with times in milliseconds.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { noise, walk } from '../../pastPrices.ts'
import { rounded, type Market } from '../../prices.ts'

interface Bar {
  time: number
  open: number
  high: number
  low: number
  close: number
  volume: number
}

/**
 * Candle lengths in seconds, under the names that the two routes take: "60" and "1h" both mean
 * 3600.
 */
const secondsOf: Record<string, number> = {
  '1': 60,
  '5': 300,
  '15': 900,
  '60': 3600,
  '240': 14400,
  '1D': 86400,
  '1m': 60,
  '5m': 300,
  '15m': 900,
  '1h': 3600,
  '4h': 14400,
  '1d': 86400,
}

/** Candles of every traded pair, here and at the public service that the app asks when ours fail. */
export default function candles(exchange: Exchange): void {
  const { prices } = exchange
  const openedAt = exchange.now() / 1000
  const openedWith = new Map(prices.coins().map((coin) => [coin, prices.of(coin)]))
  /** What happened since the exchange opened, by the minute. Before that, prices follow a made-up past. */
  const minutes = new Map<string, Bar[]>()

  exchange.every(1000, () => {
    // The start of the current minute in seconds: 125,000 ms gives 120. The candles below count in
    // seconds too.
    const time = Math.floor(exchange.now() / 60_000) * 60
    for (const coin of prices.coins()) {
      const price = prices.of(coin)
      const seen = minutes.get(coin) ?? []
      const last = seen.at(-1)
      if (last?.time === time) {
        last.high = Math.max(last.high, price)
        last.low = Math.min(last.low, price)
        last.close = price
      } else {
        // A new minute opens at the close of the one before, and its high and low include that
        // value, so there is no jump between bars.
        const open = last?.close ?? price
        seen.push({
          time,
          open,
          high: Math.max(open, price),
          low: Math.min(open, price),
          close: price,
          volume: 0,
        })
        // At most 1440 minutes are kept for each coin, which is one day when no minute is skipped.
        // The oldest goes first.
        if (seen.length > 1440) seen.shift()
      }
      minutes.set(coin, seen)
    }
  })

  function bars(coin: string, size: number, from: number, to: number): Bar[] {
    const start = openedWith.get(coin) ?? prices.of(coin)
    // The walk is taken relative to its value at the opening. There the exponent is 0 and the
    // factor 1, so the made-up past ends exactly at the price the exchange opened with.
    const past = (time: number) => start * Math.exp(walk(coin, time) - walk(coin, openedAt))
    const seen = minutes.get(coin) ?? []
    // Candles start at multiples of their size, and none starts after the present: with a size of
    // 300 and a time of 1000 the last one starts at 900.
    const last = Math.floor(Math.min(to, exchange.now() / 1000) / size) * size
    const made: Bar[] = []
    for (let time = Math.ceil(from / size) * size; time <= last; time += size) {
      // Starting from the previous close makes each candle open where the last one ended. Only the
      // first candle of an answer has nothing to continue from.
      const path: number[] = made.length > 0 ? [made.at(-1)!.close] : []
      for (let step = 0; step <= 12; step++) {
        // Thirteen points span the candle, the last on the next one's start. Points from the
        // opening onwards are left out, as the sampled minutes cover that time.
        const moment = time + (size * step) / 12
        if (moment < openedAt) path.push(past(moment))
      }
      for (const minute of seen)
        if (minute.time >= time && minute.time < time + size) path.push(minute.high, minute.low, minute.close)
      if (time === last) path.push(prices.of(coin))
      const open = path[0] ?? start
      const close = path.at(-1) ?? open
      // Volume grows with the size of the move: 1% between open and close adds 0.6 to this factor.
      const busy = 0.4 + noise(`${coin} volume`, time / size) ** 2 + (60 * Math.abs(close - open)) / open
      made.push({
        time,
        open,
        high: Math.max(...path),
        low: Math.min(...path),
        close,
        volume: (busy * size * 900) / start,
      })
    }
    return made
  }

  /** Prices in the pair's quote coin, in the steps of its market. */
  const barsOf = ({ base, quote }: Market, size: number, from: number, to: number): Bar[] =>
    bars(base, size, from, to).map(({ time, open, high, low, close, volume }) => {
      // The quote coin's present price is applied to every bar, also to old ones. The zeros are
      // for the type checker, as the mapped array has four entries.
      const [o = 0, h = 0, l = 0, c = 0] = [open, high, low, close].map((price) =>
        rounded(price / prices.of(quote)),
      )
      return { time, open: o, high: h, low: l, close: c, volume: Number(volume.toPrecision(8)) }
    })

  exchange.get(
    '/market/data/market-source/chart-provider',
    { session: 'none', query: ['symbol'] },
    ({ query }) => ({ tvSymbol: prices.market(query.symbol!) ? `BINANCE:${query.symbol}` : null }),
  )

  exchange.get(
    '/market/data/candles/history',
    { session: 'none', bare: true, query: ['symbol', 'resolution', 'from', 'to'] },
    ({ query }) => {
      const size = secondsOf[query.resolution!]
      // An unknown resolution is an error, while an unknown symbol gets empty columns and
      // "no_data".
      if (!size) throw refuse(400, `no candles of resolution "${query.resolution}"`)
      const market = prices.market(query.symbol!)
      const found = market ? barsOf(market, size, Number(query.from), Number(query.to)) : []
      const column = (name: keyof Bar) => found.map((bar) => bar[name])
      return {
        s: found.length > 0 ? 'ok' : 'no_data',
        t: column('time'),
        o: column('open'),
        h: column('high'),
        l: column('low'),
        c: column('close'),
        v: column('volume'),
      }
    },
  )

  // Another company's service: it gets none of our headers, and allows every web page to read it.
  exchange.get(
    '/api/v3/klines',
    { session: 'none', open: true, bare: true, query: ['symbol', 'interval', 'limit?'] },
    ({ query, request, reply }) => {
      // The pattern is in lower case because Node delivers header names that way.
      const ours = Object.keys(request.headers).filter((name) => /^(authorization|x-app-.*)$/.test(name))
      if (ours.length > 0)
        throw refuse(400, `the public candle service was sent ${ours.join(', ')}`, null, 400)
      reply.header('access-control-allow-origin', '*')
      const size = secondsOf[query.interval!]
      const market = prices.market(query.symbol!)
      if (!size || !market) return reply.code(400).send({ code: -1121, msg: 'Invalid symbol.' })
      const now = exchange.now() / 1000
      // A limit of 500 at 60 seconds reaches back 30,000 seconds. Each row ends with the last
      // millisecond of its candle: one that starts at 60 s closes at 119,999.
      return barsOf(market, size, now - Number(query.limit ?? 500) * size, now).map((bar) => [
        bar.time * 1000,
        ...[bar.open, bar.high, bar.low, bar.close, bar.volume].map(String),
        (bar.time + size) * 1000 - 1,
      ])
    },
  )
}
