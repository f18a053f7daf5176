/*
 * Serves the spot market's data in the several shapes that its routes and live channels use. One
 * timer calls the price drift and then publishes price rows and order books, so a tick's books are
 * built after its price step. Books are not stored: each request or message computes one from the
 * pair and the clock. Turnover decides which fields a live row has and whether the main depth
 * route has a book for the pair.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import type { Market } from '../../prices.ts'
import { bookOf, type Level } from './book.ts'
import { coinPicture } from './coinPictures.ts'

/** Pairs that trade on the exchange's own book, and one that has no book at all. Everything else shows the market's. */
const ownBook: Record<string, string> = {
  'NRV/USDT': 'HYBRID',
  'KAITO/USDT': 'ORDERBOOK',
  'EURC/USDT': 'OTC',
}
/** Thinly traded pairs have their book at another address. */
const MAIN_BOOK_TURNOVER = 5e6

/** The public spot market: lists, live prices, order books and coin pictures. */
export default function market(exchange: Exchange): void {
  const { prices, hub } = exchange
  const open = { session: 'none' } as const

  exchange.get('/market/data/quotations/home', open, () => prices.markets().filter(isOnHome).map(listedRow))
  exchange.get('/market/data/quotations/pairs', { session: 'none', query: ['quotes'] }, ({ query }) =>
    prices
      .markets()
      .filter(({ quote }) => query.quotes!.split(',').includes(quote))
      .map(listedRow),
  )

  exchange.every(500, () => {
    // Called before the check for subscribers, so it runs on every tick even when nobody listens.
    // Only pairs whose base coin is in its result are sent.
    const traded = new Set(prices.drift())
    if (hub.hasSubscribers('spot_prices'))
      hub.publish('spot_prices', {
        type: 'spot_prices',
        data: prices
          .markets()
          .filter(({ base }) => traded.has(base))
          .map(liveRow),
      })
    for (const channel of hub.channels()) {
      const message = depthMessage(channel)
      if (message) hub.publish(channel, message)
    }
  })
  // A new subscriber gets the book at once instead of waiting for the next tick.
  hub.onSubscribe((channel, send) => {
    const message = depthMessage(channel)
    if (message) send(message)
  })

  function depthMessage(channel: string) {
    // A channel such as "depth.BTCUSDT" splits into kind and symbol. For other kinds and unknown
    // symbols the result is falsy, and both callers then send nothing.
    const [kind, symbol = ''] = channel.split('.')
    const pair = kind === 'depth' && prices.market(symbol)
    return pair && { type: 'depth', symbol, ...bookOf(pair, exchange.now()) }
  }

  const marketOf = (symbol = ''): Market => {
    const pair = prices.market(symbol)
    // Routes that need a pair fail here for an unknown symbol, so the code after marketOf can
    // count on having one.
    if (!pair) throw refuse(500, `${symbol} is not traded`)
    return pair
  }
  const byName = ([price, amount]: Level) => ({ price, amount })

  exchange.get('/market/data/spot/depth', { session: 'none', query: ['symbol'] }, ({ query }) => {
    const pair = marketOf(query.symbol)
    // A thin pair gets null and not an error, while an unknown one is still refused by marketOf.
    return pair.turnover < MAIN_BOOK_TURNOVER ? null : bookOf(pair, exchange.now())
  })
  exchange.get('/market/data/candles/orderbook', { session: 'none', query: ['symbol'] }, ({ query }) => {
    const { bids, asks } = bookOf(marketOf(query.symbol), exchange.now())
    return { bids: bids.map(byName), asks: asks.map(byName) }
  })
  exchange.get('/tx/spot/clob-depth', { session: 'none', query: ['symbol'] }, ({ query }) => {
    // This route shows up to 14 levels a side instead of the usual 100.
    const { bids, asks } = bookOf(marketOf(query.symbol), exchange.now(), 14)
    return { symbol: query.symbol, bids: bids.map(byName), asks: asks.map(byName) }
  })
  // Pairs outside ownBook are HYBRID too, just like NRV/USDT; only the last field tells them
  // apart.
  exchange.get('/tx/spot/symbol-thumb-v2', open, () =>
    prices.markets().map(({ pair, price }) => ({
      symbol: pair,
      close: price,
      matchingMode: ownBook[pair] ?? 'HYBRID',
      showExternalOrderbook: pair in ownBook ? 0 : 1,
    })),
  )

  // The file name without ".png" is the coin, so "btc.png" asks for "btc". Browsers may keep the
  // picture for a day.
  exchange.get('/images/coins/:file', { session: 'none', open: true, bare: true }, ({ params, reply }) => {
    const picture = coinPicture(params.file!.replace('.png', ''))
    if (!picture) throw refuse(404, 'no such picture', null, 404)
    return reply.type('image/png').header('cache-control', 'max-age=86400').send(picture)
  })
}

/** The two largest USDC pairs stand in both lists. */
const isOnHome = ({ pair, quote }: Market) => quote !== 'USDC' || pair === 'BTC/USDC' || pair === 'ETH/USDC'
/**
 * The change since the open price: 103 after 100 gives 3. Going back through Number drops the
 * trailing zeros of "3.00".
 */
const percent = ({ price, open }: Market) => Number(((price / open - 1) * 100).toFixed(2))

/** Rows of the lists: figures partly as text, the sparkline sometimes as JSON inside a text. */
function listedRow(market: Market, place: number) {
  // The id is the row's place in this one answer, so the same pair can have different ids in the
  // two lists. Every third row, starting with the first, has its trend as text.
  return {
    id: place + 1,
    pair: market.pair,
    currencyName: market.base,
    close: String(market.price),
    chg: percent(market),
    high: market.high,
    low: market.low,
    volume: String(market.volume),
    turnover: market.turnover,
    trend: place % 3 === 0 ? JSON.stringify(market.trend) : market.trend,
  }
}

/** Live rows name their fields differently, and say less about the smaller pairs. */
const liveRow = (market: Market) =>
  market.turnover < MAIN_BOOK_TURNOVER && market.quote === 'USDT'
    ? { symbol: market.base.toLowerCase(), price: String(market.price), rose: String(percent(market)) }
    : {
        pair: market.pair,
        close: market.price,
        change: percent(market),
        high: String(market.high),
        low: String(market.low),
        volume: market.volume,
        turnover: market.turnover,
      }
