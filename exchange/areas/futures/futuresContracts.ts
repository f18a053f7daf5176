import { coins } from '../../coins.ts'

export interface Contract {
  id: number
  /** BTC/USDT, or BTCUSD when coin-margined. */
  symbol: string
  coin: string
  /** Settled in its own coin, and traded in contracts of a fixed dollar value. */
  isInverse: boolean
  /** The coin of margin, fees and profit. */
  settle: string
  /** Dollars that one coin-margined contract stands for. */
  face: number
  leverage: string
  /** Market orders fill this much beside the mark price: a share of it, or a difference when `spreadType` is 0. */
  spread: number
  spreadType: 0 | 1
  isolatedEnabled: boolean
  crossInverseEnabled: boolean
  limitStopEnabled: boolean
}

const large = ['BTC', 'ETH']
const inverse = ['BTC', 'ETH', 'SOL', 'XRP', 'BNB', 'LTC']

/** Every coin but USDC against USDT, and a few against dollars. */
export function listContracts(): Contract[] {
  const linear = coins
    .filter(({ coin }) => coin !== 'USDC')
    .map(({ coin: base }, place): Contract => ({
      id: 101 + place,
      symbol: `${base}/USDT`,
      coin: base,
      isInverse: false,
      settle: 'USDT',
      face: 0,
      leverage: large.includes(base) ? '1,2,3,5,10,20,50,75,100,125' : place < 40 ? '20,10,5,1,50' : '',
      spread: base === 'ETH' ? 0.4 : 0.0002,
      spreadType: base === 'ETH' ? 0 : 1,
      isolatedEnabled: place < 100,
      crossInverseEnabled: false,
      limitStopEnabled: true,
    }))
  return [
    ...linear,
    ...inverse.map((coin, place): Contract => ({
      id: 901 + place,
      symbol: `${coin}USD`,
      coin,
      isInverse: true,
      settle: coin,
      face: coin === 'BTC' ? 100 : 10,
      leverage: '1,5,10,20,50,100',
      spread: 0.0002,
      spreadType: 1,
      isolatedEnabled: true,
      crossInverseEnabled: coin === 'ETH',
      limitStopEnabled: coin !== 'XRP',
    })),
  ]
}
