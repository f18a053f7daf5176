import { p2pOf } from '../../../exchange/areas/p2p/p2pEngine.ts'
import type { Order } from '../../../exchange/areas/p2p/p2pRecords.ts'
import type { Exchange } from '../../../exchange/exchange.ts'
import { gone, type Deed } from '../deed.ts'

const MERCHANT = 'harbour.desk@norvanta.example'
const ready = new WeakSet<Exchange>()

/** Gives the user a payment method and a merchant's rights. */
function prepare(exchange: Exchange): boolean {
  if (!ready.has(exchange)) {
    exchange.tell('add-method')
    exchange.tell('review-merchant')
  }
  ready.add(exchange)
  // Otherwise these traders' ads would run out.
  for (const trader of ['Kite & Sons', 'Harbour Desk'])
    for (const sells of [true, false]) exchange.tell('p2p-ad', { trader, sells, surplus: 4000 })
  return true
}

/** Provides an order to pay and one to release. Both at once: the app reads its list again only after half a minute. */
function orders(exchange: Exchange): boolean {
  const { demo } = exchange
  const isThere = (isIt: (order: Order) => boolean) => p2pOf(exchange).orders.some(isIt)
  if (!isThere(({ status, buyer }) => status === 0 && buyer === demo))
    exchange.tell('p2p-trade', { status: 0 })
  if (!isThere(({ status, seller }) => status === 1 && seller === demo))
    exchange.tell('p2p-trade', { status: 1, buyer: MERCHANT, seller: demo.email })
  return true
}

export default [
  {
    name: 'p2p pay',
    at: '/p2p/my-orders',
    sends: '/uc/p2p/pay',
    done: (exchange) =>
      p2pOf(exchange)
        .orders.flatMap(({ events }) => events)
        .filter(({ type, by }) => type === 'PAID' && by === exchange.demo).length,
    told: /Payment marked/i,
    steps: ['link: Pay now', 'I have paid', 'in front: I have paid'],
    possible: orders,
  },
  {
    name: 'p2p release',
    at: '/p2p/my-orders',
    sends: '/uc/p2p/confirm-receive-money',
    done: (exchange) =>
      p2pOf(exchange).orders.filter(({ status, seller }) => status === 8 && seller === exchange.demo).length,
    told: /This trade has been completed|Crypto Released/,
    steps: [
      'link: Release crypto',
      'Release crypto',
      'in front: Release',
      ['Email verification code', 'the code'],
      'in front: Confirm release',
    ],
    possible: orders,
  },
  {
    name: 'p2p buy',
    at: '/p2p',
    sends: '/uc/p2p/submit-buy-order',
    done: (exchange) => p2pOf(exchange).orders.filter(({ buyer }) => buyer === exchange.demo).length,
    told: /P2P Order|Order Created/,
    steps: [
      'tab: Buy',
      'Buy USDT: Harbour Desk',
      'tab: USDT',
      ['Amount', '41.#'],
      'radio: ',
      'checkbox: ',
      'Buy USDT',
    ],
    listed: ['/p2p/my-orders'],
    possible: prepare,
  },
  {
    name: 'p2p sell',
    at: '/p2p',
    sends: '/uc/p2p/submit-sell-order',
    done: gone('P2P_AMOUNT_LOCK'),
    told: /P2P Order|Order Created/,
    steps: [
      'tab: Sell',
      'Sell USDT: Kite & Sons',
      'tab: USDT',
      ['Amount', '41.#'],
      'radio: ',
      'checkbox: ',
      'Sell USDT',
    ],
    listed: ['/p2p/my-orders'],
    possible: prepare,
  },
  {
    name: 'p2p ad',
    at: '/p2p/my-ads',
    sends: '/uc/p2p/save-advertisement',
    done: gone('P2P_AD'),
    told: /My Advertisements|Post advertisement .*Success|12\.\d+ \/ 12/,
    steps: [
      'Post new',
      ['Fixed Price', '1.05'],
      ['Total Amount (USDT)', '12.#'],
      ['Min (USD)', '5'],
      ['Max (USD)', '10'],
      'checkbox: ',
      'Post advertisement',
    ],
    possible: prepare,
  },
] satisfies Deed[]
