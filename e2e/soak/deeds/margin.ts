import { got, type Deed } from '../deed.ts'

export default [
  {
    name: 'margin order',
    at: '/margin',
    sends: '/uc/margin/trade/order',
    done: ({ margin }) => margin.orders.length,
    told: /order placed/i,
    steps: ['tab: Trade', ['Price', '50000'], ['Amount', '0.001#'], 'Buy BTC', 'in front: Buy'],
  },
  {
    name: 'margin close',
    at: '/margin',
    sends: '/uc/margin/trade/order',
    done: ({ margin }) => margin.orders.length,
    told: /Close order submitted/,
    steps: ['tab: Positions…', 'Close / TP · SL BTC', 'in front: 25%', 'in front: Close'],
  },
  {
    name: 'margin borrow',
    at: '/margin',
    sends: '/uc/margin/borrow',
    done: got('MARGIN_BORROW'),
    told: /borrowed to your margin/,
    steps: ['tab: Borrow / Repay', 'tab: Borrow', ['Amount (USDT)', '20.#'], 'Borrow', 'in front: Borrow'],
  },
  {
    name: 'margin repay',
    at: '/margin',
    sends: '/uc/margin/repay',
    done: ({ margin }) => margin.repayments.length,
    told: /repaid\./,
    steps: ['tab: Borrow / Repay', 'tab: Repay', ['Amount (USDT)', '1.#'], 'Repay', 'in front: Repay'],
    possible: ({ margin, demo }) => margin.sums(margin.accountOf(demo)).debt.gt(5),
  },
] satisfies Deed[]
