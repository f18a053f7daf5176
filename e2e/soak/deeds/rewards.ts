import { pointsOf } from '../../../exchange/areas/rewards/rewardPoints.ts'
import { gone, got, type Deed } from '../deed.ts'

export default [
  {
    name: 'gift card create',
    at: '/gift-cards',
    sends: '/uc/giftcard/create',
    done: gone('GIFT_CARD_CREATE'),
    told: /Gift card created/,
    steps: [
      'tab: Create',
      ['Amount', '5.#'],
      'Create gift card',
      'in front: Create',
      { see: /^Resend in/ },
      ['Email verification code', 'the code'],
      'Create gift card',
      'in front: Create',
    ],
    listed: ['/gift-cards', 'tab: My cards', 'tab: Sent'],
  },
  {
    name: 'gift card cash out',
    at: '/gift-cards',
    sends: '/uc/giftcard/refund',
    done: got('GIFT_CARD_REFUND'),
    told: /(?<!will be )refunded to your Spot wallet/,
    steps: ['tab: My cards', 'tab: Sent', 'radio: Draft', /^Cash out .* USDT/, 'in front: Cash out'],
    keeps: true,
    possible({ tell }) {
      tell('gift-card')
      return true
    },
  },
  {
    name: 'gift card claim',
    at: '/gift-cards',
    sends: '/uc/giftcard/claim',
    done: got('GIFT_CARD_CLAIM'),
    told: /You received/,
    steps: ['tab: My cards', 'tab: Received', /^Claim .* USDT/, 'Claim gift card'],
    possible({ tell }) {
      tell('gift-card', { received: true })
      return true
    },
  },
  {
    name: 'reward shop',
    at: '/reward-shop',
    sends: '/uc/reward-shop/redeem',
    done: got('PROMOTION_REWARD'),
    told: /credited to your Spot wallet/,
    steps: ['Redeem 5 USDT voucher', 'in front: Redeem'],
    possible: ({ demo }) => (pointsOf(demo).earned += 200) > 0,
  },
] satisfies Deed[]
