import type { Exchange } from '../../../exchange/exchange.ts'
import { move } from '../../../exchange/people.ts'
import { gone, headersFor, numbersOf, type Deed } from '../deed.ts'

async function fiatPurchases({ http, ...exchange }: Exchange): Promise<number> {
  const headers = headersFor({ http, ...exchange })
  const answer = await http.inject({ url: '/uc/fiat/orders?page=1&pageSize=9999', headers })
  return answer.json().data.filter((order: { direction: string }) => order.direction === 'buy').length
}

export default [
  {
    name: 'transfer',
    at: '/wallet/transfer',
    sends: '/uc/v2/asset/changev3',
    done: gone('Transfer'),
    told: /Successfully transferred/,
    steps: [['Amount', '10.#'], 'Transfer'],
  },
  {
    name: 'withdraw',
    at: '/wallet/withdraw?coin=USDT',
    sends: '/uc/withdraw/apply/code',
    done: gone('WITHDRAW'),
    told: /Withdrawal submitted/,
    steps: [
      /^Network:/,
      'radio: Tron',
      ['Address', 'TYs4qPx9Ld2Vn7Rk3Wm8Jb5Hf6Gc1Ze4Ut'],
      ['Amount', '15.#'],
      'Withdraw USDT',
      'in front: Confirm',
      { see: /^Resend in/ },
      ['Email verification code', 'the code'],
      'Withdraw USDT',
      'in front: Confirm',
    ],
  },
  {
    name: 'pay',
    at: '/pay',
    sends: '/uc/pay/send',
    done: gone('PAY_SENT'),
    told: /Sent!/,
    steps: [
      ['Recipient', 'secure@norvanta.example'],
      ['Amount', '3.#'],
      { see: /^✓ se/ },
      'Send',
      ['Email code', 'the code'],
      'Confirm and send',
    ],
    again: ['Back', 'Send', ['Email code', 'the code']],
  },
  {
    name: 'dust',
    at: '/wallet/dust',
    sends: '/uc/dust/convert',
    done: numbersOf('DUST_CONVERT'),
    told: /Converted/,
    steps: ['Convert all'],
    possible: ({ demo }) => move(demo, 'spot', 'DOGE', '9', { kind: 'soak' }),
  },
  {
    name: 'fiat buy',
    at: '/fiat-deposit',
    sends: '/uc/fiat/buy',
    done: fiatPurchases,
    told: /Order created/,
    steps: [['Amount', '50.#'], 'Buy USDT'],
  },
  {
    name: 'fiat sell',
    at: '/wallet/fiat-withdraw',
    sends: '/uc/fiat/sell',
    done: gone('FIAT_SELL'),
    told: /Sell order created/,
    steps: [['I want to sell', '30.#'], 'Sell USDT', 'in front: Confirm'],
  },
] satisfies Deed[]
