/*
 * Answers with fixed forex positions, two open and one closed, for the demo account and with empty
 * lists for everybody else. Nothing is stored or changed. The same field comes as a number in one
 * row and as a text in another, so readers have to accept both.
 */
import type { Exchange } from '../../exchange.ts'

const HOUR = 3_600_000

/** A few forex positions of the demo account, until the forex terminal opens real ones. */
export default function forexPositions(exchange: Exchange): void {
  const { demo } = exchange
  // This runs on each request, not at set-up, so a position keeps its age: the first was opened
  // five hours ago whenever one asks.
  const opened = (hoursAgo: number) => new Date(exchange.now() - hoursAgo * HOUR).toISOString()
  exchange.get('/uc/forex/positions', { session: 'needed' }, ({ person }) =>
    person === demo
      ? [
          {
            id: 501,
            symbol: 'eurusd',
            side: 'BUY',
            volume: '0.5',
            openPrice: 1.0855,
            unrealizedPnl: '12.345',
            openedAt: opened(5),
          },
          { id: 502, symbol: 'GBPUSD', side: 'SELL', volume: 0.1, openPrice: '1.2712', openedAt: opened(2) },
        ]
      : [],
  )
  // The single closed position is on page 1; other pages are empty, and size has no influence.
  exchange.get(
    '/uc/forex/positions/history',
    { session: 'needed', query: ['page', 'size'] },
    ({ person, query }) => ({
      content:
        person === demo && query.page === '1'
          ? [
              {
                id: 498,
                symbol: 'USDJPY',
                side: 'SELL',
                volume: '0.2',
                openPrice: '157.21',
                closePrice: 156.842,
                realizedPnl: -8.4,
                openedAt: opened(60),
                closedAt: opened(52),
              },
            ]
          : [],
    }),
  )
}
