/*
 * Publishes stock quotes and takes the margin for leveraged stock orders. Quotes come from the
 * list that stocksOf shares with the options engine, so a price set by the control counts there
 * too. Opening checks the order, works out the margin, freezes it in the futures wallet and writes
 * it down; no position is stored here.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { freeze, writeDown } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { stocksOf } from './stockMarket.ts'

const leverages = [1, 2, 3, 5, 10, 20, 50, 100]

/** Quotes of stocks, and leveraged positions on them. */
export default function stocks(exchange: Exchange): void {
  const market = stocksOf(exchange)

  exchange.get('/market/stock/getInitStockListData', { session: 'none' }, () =>
    market.map(({ code, ...stock }) => ({ ...stock, currencyName: code, close: String(stock.close) })),
  )
  exchange.get('/market/stock/one-forex', { session: 'none', query: ['code'] }, ({ query }) => {
    const stock = market.find(({ code }) => code === query.code)
    return stock && { open: stock.open, close: stock.close, high: stock.high, low: stock.low }
  })
  // A price of 0 closes the market for this stock: the drift skips it and options on it are
  // refused, as are orders at the market price.
  exchange.control('stock-price', ({ code, price }) => {
    const stock = market.find((one) => one.code === code)
    if (stock) stock.close = Number(price)
  })

  const fields = ['contractCoinId', 'direction', 'type', 'entrustPrice', 'leverage', 'volume', 'currencyName']
  exchange.post(
    '/tx/stock-futures/open',
    { session: 'needed', form: [...fields, 'category', 'targetProfitPrice?', 'stopLossPrice?'] },
    ({ person, form, request }) => {
      if (request.headers['x-order-source'] !== 'mobile') throw refuse(400, 'X-Order-Source is missing')
      if (![form.direction, form.type].every((code) => code === '0' || code === '1'))
        throw refuse(400, `no order has direction "${form.direction}" and type "${form.type}"`)
      if (!leverages.includes(Number(form.leverage)))
        throw refuse(500, `Leverage ${form.leverage} is not available`)
      // Id and code must belong to the same stock, so 501 goes with AAPL and with no other.
      const stock = market.find(
        ({ id, code }) => String(id) === form.contractCoinId && code === form.currencyName,
      )
      // Type 1 brings its own price and type 0 takes the current close.
      const price = form.type === '1' ? readSum(form.entrustPrice, 'entrustPrice') : stock?.close
      if (!stock || !price) throw refuse(500, 'This market is closed')
      const notional = readSum(form.volume, 'volume').times(price)
      // A volume of 2 at 181.5 is worth 363; with leverage 10 the margin is 36.3 USDT.
      const margin = notional.div(form.leverage!).round(8)
      if (!freeze(person, 'futures', 'USDT', margin)) throw refuse(500, 'Insufficient futures balance')
      // The entry follows the freeze, so an order refused for lack of balance leaves no trace in
      // the ledger.
      writeDown(person, 'futures', 'USDT', margin.neg(), { kind: 'STOCK_FUTURES_MARGIN' })
    },
  )
}
