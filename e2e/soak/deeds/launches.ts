import { gone, got, type Deed } from '../deed.ts'

const subscribe = (project: string, before: number): Deed => ({
  name: `launchpad ${project}`,
  at: '/launchpad',
  sends: '/uc/ieo/submit-order',
  done: gone('IEO_SUBSCRIBE'),
  told: /will be distributed/,
  steps: [`Subscribe: ${project}`, ['Amount (USDT)', '60.#'], 'Subscribe', 'in front: Subscribe'],
  possible: (exchange) => gone('IEO_SUBSCRIBE')(exchange) === before,
})

export default [
  subscribe('Lumen Grid', 0),
  subscribe('Harbor Protocol', 1),
  {
    name: 'launchpool stake',
    at: '/launchpool',
    sends: '/uc/launchpool/stake',
    done: gone('LAUNCHPOOL_STAKE'),
    told: /Staked successfully/,
    steps: ['tab: Pools', 'Stake Now: Lumen Grid', ['', '12.#'], 'Confirm stake'],
    listed: ['/launchpool', 'tab: My Pools'],
  },
  {
    name: 'launchpool claim',
    at: '/launchpool',
    sends: '/uc/launchpool/claim',
    done: got('LAUNCHPOOL_REWARD'),
    told: /Rewards claimed/,
    steps: ['tab: My Pools', 'Claim: Lumen Grid'],
    possible: (exchange) => gone('LAUNCHPOOL_STAKE')(exchange) > 0,
  },
  {
    name: 'launchpool unstake',
    at: '/launchpool',
    sends: '/uc/launchpool/unstake',
    done: got('LAUNCHPOOL_UNSTAKE'),
    told: /Unstaked/,
    steps: ['tab: My Pools', 'Unstake: Quill'],
    possible: (exchange) => got('LAUNCHPOOL_UNSTAKE')(exchange) === 0,
  },
] satisfies Deed[]
