import Big from 'big.js'
import type { Exchange } from '../../../exchange/exchange.ts'
import { gone, type Deed } from '../deed.ts'

function placeOrder({ spot, demo: person }: Exchange): boolean {
  const wish = { person, pair: 'BTC/USDT', side: 'buy' as const, type: 'limit' as const, timeInForce: 'GTC' }
  return spot.place({ ...wish, amount: new Big('0.01'), price: new Big(39_000) }).status === 'open'
}

export default [
  {
    name: 'spot order',
    at: '/trade',
    sends: '/tx/spot/add',
    done: ({ spot }) => spot.orders.length,
    told: /Order (placed|filled)/,
    steps: [['Price', '41000'], ['Amount', '0.001#'], 'Buy BTC'],
  },
  {
    name: 'spot cancel',
    at: '/trade',
    sends: '/tx/spot/cancel',
    done: ({ spot }) => spot.orders.filter(({ status }) => status === 'cancelled').length,
    steps: ['Cancel', 'in front: Cancel order'],
    oneOfMany: true,
    possible: placeOrder,
  },
  {
    name: 'convert',
    at: '/convert',
    sends: '/uc/v2/asset/flash-exchange-v3',
    done: gone('flash_exchange'),
    told: /Successfully converted/,
    steps: [{ see: /^1 BTC = / }, ['Amount', '0.001#'], 'Convert BTC to USDT', 'in front: Confirm'],
  },
] satisfies Deed[]
