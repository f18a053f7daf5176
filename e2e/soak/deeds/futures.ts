import Big from 'big.js'
import type { Exchange } from '../../../exchange/exchange.ts'
import { gone, type Deed } from '../deed.ts'

function holdPosition({ futures, demo: person }: Exchange, symbol: string, isolated: boolean): boolean {
  const contract = futures.contracts.find((one) => one.symbol === symbol)!
  const isHeld = futures.tickets.some(
    (one) => one.person === person && one.contract === contract && one.isolated === isolated,
  )
  const wish = { person, contract, direction: 0 as const, type: 'market' as const, isolated }
  if (!isHeld) futures.place({ ...wish, leverage: 10, volume: new Big('0.1') })
  return true
}

export default [
  {
    name: 'futures open',
    at: '/futures',
    sends: '/tx/futures-order/open',
    done: gone('SWAP_OPEN_FEE'),
    told: /Position opened/,
    steps: [['Amount', '0.01#'], 'Open Long'],
  },
  {
    name: 'futures close',
    at: '/futures',
    sends: '/tx/futures-close/',
    // One close books an entry for each order that the position came from: entries at the same moment count as one.
    done: ({ futures }) => new Set(futures.closings.map(({ at }) => Math.floor(at / 200))).size,
    steps: ['Close BTC/USDT', 'Close Position BTC/USDT', 'in front: Close'],
    oneOfMany: true,
    possible: (exchange) => holdPosition(exchange, 'BTC/USDT', false),
  },
  {
    name: 'futures margin',
    at: '/futures',
    sends: '/tx/futures/add-margin',
    // Opening a position locks margin, too, but also costs a fee.
    done: (exchange) => gone('SWAP_OPEN_PRINCIPAL')(exchange) - gone('SWAP_OPEN_FEE')(exchange),
    told: /Margin added/,
    steps: ['Add ETH/USDT', ['Amount', '5.#'], 'in front: Add'],
    possible: (exchange) => holdPosition(exchange, 'ETH/USDT', true),
  },
] satisfies Deed[]
