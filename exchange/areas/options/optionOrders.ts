/*
 * Lists a person's short-term options and takes new ones for coins and stocks. Orders pass through
 * place to the shared engine, and the list route settles due trades before it reads them back from
 * there. For the demo account it adds fixed rows built at set-up, which the engine knows nothing
 * of and which therefore don't change.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { balanceOf } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { durations, optionsOf, type OptionTrade } from './optionEngine.ts'

const MINUTE = 60_000

/** Short-term options on coins and stocks, in one list. The demo account has a past in both, its latest on stocks. */
export default function optionOrders(exchange: Exchange): void {
  const engine = optionsOf(exchange)
  const { demo } = exchange
  const stocks = ['AAPL', 'TSLA', 'NVDA', 'MSFT']
  // Rows 0 to 43 are stocks and the last eight are BTC, each 37 minutes older than the one before.
  // Every third row is lost, beginning with the first: row 0 has factProfits -20, while row 1 wins
  // 21 × 0.85, '17.85'.
  const past = Array.from({ length: 52 }, (_, index) => {
    const isStock = index < 44
    const won = index % 3 !== 0
    return {
      id: 9100 - index,
      category: isStock ? 1 : '0',
      symbol: isStock ? stocks[index % 4] : 'BTC',
      type: directionOf(isStock, index % 2 === 1),
      seconds: 60 * (1 + (index % 3)),
      quantity: String(20 + index),
      status: won ? 1 : 2,
      factProfits: won ? ((20 + index) * 0.85).toFixed(2) : -(20 + index),
      openPrice: isStock ? 180 : 61_000,
      closePrice: isStock ? 181.2 : 61_240.5,
      createTime: exchange.now() - (index + 1) * 37 * MINUTE,
    }
  })
  // This row stays in progress for good, even after its 300 seconds, because settle sees only the
  // engine's trades.
  const running = {
    id: 9201,
    category: 0,
    originalSymbol: 'ETH/USDT',
    symbol: 'ETH',
    type: '1',
    seconds: 300,
    amount: 25,
    status: 0,
    factProfits: 21.25,
    openPrice: '2400',
    createdAt: exchange.now() - MINUTE,
  }

  exchange.get('/tx/v2/options/durations', { session: 'needed' }, () => durations)
  exchange.get('/tx/options/wallet/usdt', { session: 'needed' }, ({ person }) => ({
    balance: balanceOf(person, 'options', 'USDT').available.toFixed(),
  }))

  exchange.get(
    '/tx/v2/options/orders',
    { session: 'needed', query: ['symbol?', 'inProgress', 'pageNo?', 'pageSize?'] },
    ({ person, query }) => {
      // A trade may have run out since the timer last fired. Settling here puts it among the
      // finished ones at once.
      engine.settle()
      const isRunning = query.inProgress === '1'
      // The engine appends trades as they are placed, so reversing puts the newest first. filter
      // and map have made a new array by then, and the engine's own order is left alone.
      const own = engine.trades
        .filter((trade) => trade.person === person && (trade.closePrice === 0) === isRunning)
        .map(row)
        .reverse()
      const before = person !== demo ? [] : isRunning ? [running] : past
      const mine = [...own, ...before].filter(({ symbol }) => !query.symbol || symbol === query.symbol)
      // Without a page number the answer has another shape: at most 50 rows under content, and no
      // total.
      if (!query.pageNo) return { content: mine.slice(0, 50) }
      return { records: pageOf(mine, query), total: mine.length }
    },
  )

  // Makes the handler for one kind of market. Both routes share its checks and differ in isStock,
  // which decides where the engine looks for the price.
  const place =
    (isStock: boolean) => (call: { person: OptionTrade['person']; form: Record<string, string> }) => {
      const { currencyName = '', code, type, seconds, amount } = call.form
      if (code !== currencyName) throw refuse(400, 'code and currencyName differ')
      // Orders use 0 for down with stocks as well, although the list shows a stock's down as 2.
      if (type !== '0' && type !== '1') throw refuse(400, `type "${type}" is not known`)
      engine.place({
        person: call.person,
        isStock,
        symbol: currencyName,
        isUp: type === '1',
        seconds: Number(seconds),
        stake: readSum(amount),
      })
    }
  // The handler reads currencyName, code, type, seconds and amount; the other fields are declared
  // but have no effect on the trade.
  const fields = ['category', 'currencyName', 'type', 'seconds', 'amount', 'code', 'lang']
  exchange.post('/tx/v2/options/submit', { session: 'needed', form: ['coinUnit', ...fields] }, place(false))
  exchange.post('/tx/v2/options-stock/submit', { session: 'needed', form: fields }, place(true))
}

/** Down is 0 for a coin, and 2 for a stock. */
const directionOf = (isStock: boolean, isUp: boolean) => (isUp ? 1 : isStock ? 2 : 0)

/**
 * A running trade has status 0 and no profitResult. A finished one has status 1 when won and 2
 * otherwise, so an unmoved price is told from a loss by profitResult '11' instead of -1.
 * factProfits drops the sign: a lost stake of 10 shows as '10'. createdAt is cut to 23 characters,
 * which leaves out the closing Z.
 */
const row = (trade: OptionTrade) => ({
  id: trade.id,
  category: trade.isStock ? 1 : 0,
  symbol: trade.symbol,
  type: directionOf(trade.isStock, trade.isUp),
  seconds: trade.seconds,
  quantity: trade.stake.toFixed(),
  status: trade.closePrice === 0 ? 0 : trade.profit.gt(0) ? 1 : 2,
  ...(trade.closePrice > 0 && {
    profitResult: trade.profit.eq(0) ? '11' : trade.profit.gt(0) ? 1 : -1,
  }),
  factProfits: trade.profit.abs().toFixed(),
  openPrice: String(trade.openPrice),
  closePrice: trade.closePrice,
  createdAt: new Date(trade.createdAt).toISOString().slice(0, 23),
})
