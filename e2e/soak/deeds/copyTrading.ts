import { copiesOf } from '../../../exchange/areas/copy-trading/copyEngine.ts'
import type { Exchange } from '../../../exchange/exchange.ts'
import type { Deed } from '../deed.ts'

const follows = (exchange: Exchange, isOn: boolean) =>
  copiesOf(exchange).follows.filter(({ active }) => active === isOn).length

export default [
  {
    name: 'copy follow',
    at: '/copy-trading/trader/501',
    sends: '/uc/copy-trader/join',
    done: (exchange) => copiesOf(exchange).follows.length,
    told: /Copying started|will now be copied/,
    steps: ['Copy Now', ['Total budget (USDT)', '300.#'], 'Copy now', 'in front: Confirm'],
    possible: (exchange) => follows(exchange, true) === 0,
  },
  {
    name: 'copy unfollow',
    at: '/copy-trading/trader/501',
    sends: '/uc/copy-trader/unfollow',
    done: (exchange) => follows(exchange, false),
    told: /Copying stopped/,
    steps: ['Unfollow', 'in front: Keep them open'],
    possible: (exchange) => follows(exchange, true) > 0,
  },
] satisfies Deed[]
