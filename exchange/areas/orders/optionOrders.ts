/*
 * Lists fixed option orders for the demo account, either the one in progress or the 52 finished
 * ones, a page at a time. All rows are built at set-up and stay as they are; other people get an
 * empty list.
 */
import type { Exchange } from '../../exchange.ts'

const MINUTE = 60_000

/** Short-term options and options on stocks, in one list, until both can be traded. The latest are all on stocks. */
export default function optionOrders(exchange: Exchange): void {
  const { demo } = exchange
  const stocks = ['AAPL', 'TSLA', 'NVDA', 'MSFT']
  // Ids fall from 9100 as rows get older. Row 0 is lost with -20, row 1 wins '17.85' on a quantity
  // of 21, and from row 44 on the symbol is BTC/USDT.
  const past = Array.from({ length: 52 }, (_, index) => {
    const isStock = index < 44
    const won = index % 3 !== 0
    return {
      id: 9100 - index,
      category: isStock ? 1 : '0',
      symbol: isStock ? stocks[index % 4] : 'BTC/USDT',
      type: index % 2,
      seconds: 60 * (1 + (index % 3)),
      quantity: String(20 + index),
      status: won ? 1 : 2,
      factProfits: won ? ((20 + index) * 0.85).toFixed(2) : -(20 + index),
      createTime: exchange.now() - (index + 1) * 37 * MINUTE,
    }
  })
  const running = [
    {
      id: 9201,
      category: 0,
      originalSymbol: 'ETH/USDT',
      type: '1',
      seconds: 300,
      amount: 25,
      status: 0,
      factProfits: 21.25,
      createdAt: String(exchange.now() - MINUTE),
    },
  ]
  exchange.get(
    '/tx/v2/options/orders',
    { session: 'needed', query: ['inProgress', 'pageNo', 'pageSize'] },
    ({ person, query }) => {
      const mine = person === demo ? (query.inProgress === '1' ? running : past) : []
      const size = Number(query.pageSize)
      // Pages count from 1: page 3 with size 20 starts at row 40 and holds the last 12 of 52. A
      // page past the end is empty, with the total unchanged.
      const start = (Number(query.pageNo) - 1) * size
      return { records: mine.slice(start, start + size), total: mine.length }
    },
  )
}
