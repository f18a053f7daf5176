import { balanceOf, move } from '../../../exchange/people.ts'
import { gone, got, type Deed } from '../deed.ts'

let sum = 100

export default [
  {
    name: 'sub-account transfer',
    at: '/sub-accounts',
    sends: '/uc/sub/transfer',
    done: gone('SUB_TRANSFER_OUT'),
    told: /Transfer complete/,
    steps: ['Transfer: Soak', ['Amount', '7.#'], 'Transfer'],
  },
  {
    name: 'sub-account sweep',
    at: '/sub-accounts',
    sends: '/uc/sub/push',
    done: got('SUB_TRANSFER_IN'),
    told: /Balances swept to master/,
    steps: ['Sweep to master: Soak', 'Sweep now'],
    // Another sum each time: with the same one, the last sweep would seem never to have arrived.
    possible({ people, demo }) {
      const sub = people.all.find(({ master }) => master === demo)!
      return move(sub, 'spot', 'USDT', balanceOf(sub, 'spot', 'USDT').available.neg().plus(++sum))
    },
  },
] satisfies Deed[]
