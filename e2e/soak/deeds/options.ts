import { gone, type Deed } from '../deed.ts'

export default [
  {
    name: 'option order',
    at: '/options',
    sends: '/tx/v2/options/submit',
    done: gone('OPTION_STAKE'),
    told: /Up order placed/,
    steps: ['tab: Trade', ['Trade amount', '5.#'], 'Up', 'in front: Confirm'],
  },
  {
    name: 'stock option',
    at: '/stocks',
    sends: '/tx/v2/options-stock/submit',
    done: gone('OPTION_STAKE'),
    told: /Down order placed/,
    steps: ['tab: Options', ['Amount', '5.#'], 'Down', 'in front: Confirm'],
  },
  {
    name: 'stock futures',
    at: '/stocks',
    sends: '/tx/stock-futures/open',
    done: gone('STOCK_FUTURES_MARGIN'),
    told: /Position opened/,
    // The request tells the number of shares, so the typed sum can't be found in it.
    steps: ['tab: Futures', ['Notional (USDT)', '50'], 'Open Long AAPL', 'in front: Confirm'],
  },
] satisfies Deed[]
