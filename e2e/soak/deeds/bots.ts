import type { Deed } from '../deed.ts'

export default [
  {
    name: 'bot',
    at: '/bots',
    sends: '/tx/bot/create',
    done: (exchange) => (exchange.tell('bots') as unknown[]).length,
    told: /Bot created and started/,
    steps: [
      'tab: Create',
      'radio: Recurring Buy',
      'Select a trading pair',
      'radio: BTC/USDT',
      ['Per-buy quote', '10.#'],
      'checkbox: I understand the risks and that this bot can lose money.',
      ['Spending limit', '50'],
      'Deploy & Arm',
    ],
    keeps: true,
  },
] satisfies Deed[]
