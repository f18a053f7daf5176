/** What people can stake, mine with or rent. */
export interface Plan {
  /**
   * The demo account's stakes look plans up by this number, so it must stay unique.
   */
  id: number
  /**
   * The coin that is staked, or that the rent is paid in. `min`, `max`, `capacity` and `sold`
   * count in it.
   */
  coin: string
  title: string
  /**
   * Also picks the ledger kinds: `MINING_STAKE` instead of `STAKE`, for example.
   */
  mining?: boolean
  /** In percent: a day with `daily`, else a year. */
  rate: number
  rateMax?: number
  daily?: boolean
  /** 0: it can be ended at any time. */
  days: number
  /**
   * Both limits are inclusive: a stake of exactly `min` or `max` is accepted.
   */
  min?: number
  max?: number
  /** In percent of the stake, for ending it early. */
  penalty?: number
  /**
   * When set, earnings are converted into this coin at current prices and can be claimed while the
   * stake runs. Otherwise they are in `coin` and are paid on redeeming.
   */
  rewardCoin?: string
  /**
   * Without it there is no limit on the total.
   */
  capacity?: number
  /**
   * The starting figure; each new stake or rent adds its amount to the exchange's own copy.
   */
  sold: number
  remark?: string
  /** A machine that is rented: paid once, never given back. */
  contract?: { rent: number; dailyYield: string }
}

/**
 * A template that each exchange copies. Plans 105 and 204 start with `sold` equal to `capacity`,
 * so every order for them is refused. Plan 106 pays 0.05 % a day, not a year. Removing a plan that
 * the demo account holds, such as 101 or 203, makes the start of the exchange fail.
 */
export const plans: Plan[] = [
  { id: 101, coin: 'USDT', title: 'USDT Flexible', rate: 5.2, days: 0, min: 10, sold: 0 },
  {
    id: 102,
    coin: 'USDT',
    title: 'USDT 30-Day Fixed',
    rate: 8.5,
    rateMax: 10,
    days: 30,
    min: 100,
    max: 50_000,
    penalty: 2,
    capacity: 2_000_000,
    sold: 1_318_400,
    remark: 'The longer you hold, the closer to the upper rate.',
  },
  { id: 103, coin: 'ETH', title: 'ETH Flexible', rate: 3.1, days: 0, min: 0.01, sold: 0 },
  {
    id: 104,
    coin: 'ETH',
    title: 'ETH 60-Day Fixed',
    rate: 5.4,
    days: 60,
    min: 0.05,
    max: 100,
    capacity: 5000,
    sold: 3120,
  },
  {
    id: 105,
    coin: 'SOL',
    title: 'SOL 90-Day Fixed',
    rate: 16,
    days: 90,
    min: 1,
    capacity: 20_000,
    sold: 20_000,
  },
  {
    id: 106,
    coin: 'BTC',
    title: 'BTC Earns NRV',
    rate: 0.05,
    daily: true,
    days: 30,
    min: 0.001,
    rewardCoin: 'NRV',
    sold: 0,
  },
  {
    id: 201,
    coin: 'USDT',
    title: 'NRV Liquidity Mining',
    mining: true,
    rate: 0.08,
    daily: true,
    days: 30,
    min: 50,
    penalty: 1,
    rewardCoin: 'NRV',
    capacity: 800_000,
    sold: 214_300,
  },
  { id: 202, coin: 'ETH', title: 'ETH Pool Mining', mining: true, rate: 6.5, days: 0, min: 0.1, sold: 0 },
  {
    id: 203,
    coin: 'USDT',
    title: 'BTC Miner 40 TH/s',
    mining: true,
    rate: 0,
    days: 180,
    sold: 62_400,
    capacity: 100_000,
    remark: 'Hosted in Norway, powered by water.',
    contract: { rent: 149, dailyYield: '0.00001650' },
  },
  {
    id: 204,
    coin: 'USDT',
    title: 'BTC Miner 200 TH/s',
    mining: true,
    rate: 0,
    days: 365,
    sold: 60_000,
    capacity: 60_000,
    contract: { rent: 1290, dailyYield: '0.00008250' },
  },
]

/** A plan as the exchange lists it, with numbers and texts mixed. */
export const planRow = (plan: Plan) => ({
  id: plan.id,
  fromCoinName: plan.coin,
  title: plan.title,
  rate: String(plan.rate),
  rateMax: plan.rateMax ?? null,
  interestPeriod: plan.daily ? 'daily' : 'annual',
  day: String(plan.days),
  minMoney: plan.min ?? '',
  maxMoney: plan.max?.toFixed(8) ?? null,
  planType: plan.mining ? '1' : 0,
  principalReturnable: plan.contract ? 0 : 1,
  advanceRedeemPenalty: plan.penalty ?? '0.00',
  rewardCoinName: plan.contract ? 'BTC' : plan.rewardCoin && ` ${plan.rewardCoin} `,
  rentAmount: plan.contract?.rent.toFixed(2),
  fixedDailyYield: plan.contract?.dailyYield ?? 0,
  totalCapacity: plan.capacity ?? 0,
  soldAmount: plan.sold,
  remark: plan.remark,
})
