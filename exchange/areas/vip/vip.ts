/*
 * Answers four GET routes about cost: the fee levels, the withdrawal fees for each coin, a
 * person's way to the next level and the changes of level so far. The first two are derived from
 * constants, the other two depend on who asks and, for history, on the clock. Field names and
 * types differ from row to row, so a reader has to accept a number or its text for the same
 * quantity.
 */
import type { Exchange } from '../../exchange.ts'
import { TAKER_RATE } from '../spot/spotEngine.ts'
import { chains } from '../wallet/chains.ts'

const DAY = 86_400_000

/** Level, spot fee, futures fee, volume of thirty days and balance that it takes. */
const tiers: [number, number, number, number, number][] = [
  [3, 0.0006, 0.0003, 5_000_000, 100_000],
  [0, TAKER_RATE, 0.0005, 0, 0],
  [1, 0.0009, 0.00045, 50_000, 1000],
  [2, 0.00075, 0.0004, 1_500_000, 25_000],
  [4, 0.0004, 0.0002, 20_000_000, 500_000],
  [5, 0.0002, 0.0001, 100_000_000, 2_000_000],
]

/** What everybody's trades and withdrawals cost, and who pays less. */
export default function vip(exchange: Exchange): void {
  // Rows keep the order of `tiers`, which is not sorted: level 3 comes first, then 0. Level 2
  // yields spotFee '0.00075', level 3 yields spotFeeRate 0.0006.
  exchange.get('/uc/fees/tiers', { session: 'optional' }, () =>
    tiers.map(([level, spot, futures, volume, balance]) =>
      // The higher levels came later, with other field names.
      level < 3
        ? {
            ...{ level, name: `VIP ${level}`, spotFee: String(spot), futuresFee: futures },
            ...{ volumeRequirement: volume, balanceRequirement: String(balance) },
          }
        : {
            ...{ level: String(level), spotFeeRate: spot, futuresFeeRate: String(futures) },
            ...{ volumeThreshold30d: String(volume), balanceThreshold: balance },
          },
    ),
  )
  exchange.get('/uc/fees/withdrawals', { session: 'optional' }, () => {
    const coins = new Map<string, readonly [fee: string, least: string, most?: string]>()
    // The first network that pays a coin out sets its terms. USDT therefore shows Ethereum's fee
    // of 4.5 and not Tron's 1, so the order of `chains` matters here.
    for (const { out } of chains)
      for (const [coin, terms] of Object.entries(out)) if (!coins.has(coin)) coins.set(coin, terms)
    // The map keeps insertion order, so BTC at index 0 is told as `coin` and ETH at index 1 as
    // `coinName: 'eth'`.
    return [...coins].map(([coin, [fee, least]], index) => ({
      ...(index % 2 ? { coinName: coin.toLowerCase() } : { coin }),
      withdrawFee: fee,
      minWithdraw: Number(least),
    }))
  })
  exchange.get('/uc/vip/projection', { session: 'needed' }, ({ person }) =>
    person.newcomer
      ? { volume30d: 0, currentBalance: 0, status: 'insufficient_activity', estimatedDaysToNext: null }
      : {
          ...{ volume30d: 25_000, currentBalance: 12_480, status: 'projecting', estimatedDaysToNext: 12 },
          ...{ nextVolumeThreshold: 50_000, nextBalanceThreshold: 1000 },
        },
  )
  exchange.get('/uc/vip/history', { session: 'needed' }, ({ person }) =>
    person === exchange.demo
      ? [
          {
            ...{ fromTier: 1, toTier: 0, direction: 'DOWN', volumeAtChange: '31000', reason: 'volume' },
            createdAt: String(exchange.now() - 20 * DAY),
          },
          {
            ...{ fromTier: '0', toTier: '1', direction: 'UP', volumeAtChange: 64_000, reason: null },
            createdAt: new Date(exchange.now() - 80 * DAY).toISOString(),
          },
        ]
      : [],
  )
}
