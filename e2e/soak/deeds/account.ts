import { gone, type Deed } from '../deed.ts'

export default [
  {
    name: 'sub-account',
    at: '/sub-accounts',
    sends: '/uc/sub/transfer',
    done: gone('SUB_TRANSFER_OUT'),
    told: /Transfer complete/,
    steps: ['Transfer: Soak', ['Amount', '7.#'], 'Transfer'],
    numbered: true,
  },
] satisfies Deed[]
