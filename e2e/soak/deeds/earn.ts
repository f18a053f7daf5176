import { gone, got, type Deed } from '../deed.ts'

const stake = '/uc/v2024/lock-mining-order'

export default [
  {
    name: 'stake',
    at: '/earn',
    sends: `${stake}/submit-order`,
    done: gone('STAKE'),
    told: /Staked/,
    steps: [
      'radio: USDT',
      // Then the product is the first one: rows further down exist only once somebody scrolls.
      'tab: Flexible',
      'Stake: USDT Flexible',
      ['Amount (USDT)', '11.#'],
      'Confirm',
      'in front: Stake',
    ],
  },
  {
    name: 'redeem',
    at: '/earn/investments',
    sends: `${stake}/redeem`,
    done: got('UNSTAKE'),
    told: /has been redeemed/,
    steps: [/^Redeem /, 'in front: Redeem'],
    oneOfMany: true,
    possible: (exchange) => gone('STAKE')(exchange) > got('UNSTAKE')(exchange) - 2,
  },
  {
    name: 'dual',
    at: '/dual',
    sends: '/uc/dual/subscribe',
    done: gone('DUAL_SUBSCRIBE'),
    told: /Subscribed successfully/,
    steps: ['Subscribe: BTC Buy Low 7D', ['Amount', '100.#'], 'checkbox: ', 'Confirm subscription'],
  },
] satisfies Deed[]
