import { forexOf } from '../../../exchange/areas/forex/forexEngine.ts'
import type { Exchange } from '../../../exchange/exchange.ts'
import type { Deed } from '../deed.ts'

/** Pending orders become positions, and positions closed trades: only a new order raises the sum of the three. */
const orders = (exchange: Exchange) => {
  const { demo } = exchange
  const { positionsOf, pendingOf, accountOf } = forexOf(exchange)
  return positionsOf(demo).length + pendingOf(demo).length + accountOf(demo).closed.length
}

export default [
  {
    name: 'forex transfer',
    at: '/forex/account',
    sends: '/uc/forex/transfer',
    done: ({ demo }) =>
      demo.ledger.filter(
        ({ wallet, kind, change }) => wallet === 'forex' && kind === 'Transfer' && change.gt(0),
      ).length,
    told: /Transfer completed/,
    steps: ['Transfer', ['Amount', '8.#'], 'Confirm Transfer'],
  },
  {
    name: 'forex pending order',
    at: '/forex?symbol=EURUSD',
    sends: '/uc/forex/order/pending',
    done: orders,
    told: /Pending order placed/,
    steps: ['tab: Chart', /^\+ Pending/, ['Volume (lots)', '0.01'], ['Stop Loss', '0.9#'], 'Place BUY LIMIT'],
  },
  {
    name: 'forex order',
    at: '/forex?symbol=EURUSD',
    sends: '/uc/forex/order/market',
    done: orders,
    told: /placed @/,
    steps: ['tab: Chart', /^Select Lot Size/, 'in front: 0.01', 'in front: Done', /^BUY \d/],
    inSeries: true,
    possible: (exchange) => forexOf(exchange).market.isOpen(),
  },
  {
    name: 'forex close',
    at: '/forex/positions',
    sends: '/uc/forex/position/close',
    done: (exchange) => forexOf(exchange).accountOf(exchange.demo).closed.length,
    steps: ['Close EURUSD', 'in front: Close'],
    oneOfMany: true,
    possible(exchange) {
      const { market, positionsOf } = forexOf(exchange)
      return market.isOpen() && positionsOf(exchange.demo).some(({ symbol }) => symbol === 'EURUSD')
    },
  },
] satisfies Deed[]
