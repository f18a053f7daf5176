import { fmtAmount, fmtCoins, fmtCompact } from '#/core/format/numbers'
import { hasZone } from '#/core/format/time'
import { ACTIVE, COMPLETED, DAY, endOf } from '#/features/earn/earnOrderRules'
import { MINING, yearlyRate, type EarnOrder, type EarnProduct } from '#/features/earn/earnRecords'

const HOUR = 3_600_000

/** Sums by coin: a bitcoin and a hundred dollars are not 101 of anything. */
type Sums = ReadonlyMap<string, number>

function sumsOf(parts: readonly (readonly [coin: string, amount: number])[]): Sums {
  const sums = new Map<string, number>()
  for (const [coin, amount] of parts) if (amount > 0) sums.set(coin, (sums.get(coin) ?? 0) + amount)
  return sums
}

/** The totals of one plan, staking or mining. */
export function summarize(orders: readonly EarnOrder[]) {
  const active = orders.filter(({ status }) => status === ACTIVE)
  const earning = orders.filter(({ status }) => status === ACTIVE || status === COMPLETED)
  const rewards = earning.flatMap((order) => {
    const { coin, rewardCoin, earned, planType, rewardAccrued, rewardClaimed } = order
    // What a stake earns in its own coin is in `earned` already.
    const isApart = rewardCoin !== '' || planType === MINING
    return [
      [coin, earned] as const,
      [rewardCoin || coin, isApart ? rewardAccrued + rewardClaimed : 0] as const,
    ]
  })
  const rates = active.map(yearlyRate)
  const staked = sumsOf(active.map(({ coin, amount }) => [coin, amount]))
  const earned = sumsOf(rewards)
  // A single coin stands on every card below, so the totals leave its name out. Without a stake there are no cards.
  const isNamed = staked.size === 0 || new Set([...staked.keys(), ...earned.keys()]).size > 1
  return {
    active: active.length,
    staked: lines(staked, stakedText, isNamed),
    earned: lines(earned, earnedText, isNamed),
    averageRate: rates.length === 0 ? 0 : rates.reduce((sum, rate) => sum + rate, 0) / rates.length,
  }
}

/** Amounts below 1 get more decimals: a few thousandths of a bitcoin are money, too. */
const isSmall = (amount: number) => amount > 0 && amount < 1
const stakedText = (amount: number) => fmtAmount(amount, isSmall(amount) ? 8 : 2)
const earnedText = (amount: number) => `+${isSmall(amount) ? fmtCoins(amount, 6) : fmtCompact(amount)}`

/** A line for each coin. */
function lines(sums: Sums, write: (amount: number) => string, isNamed: boolean): string[] {
  if (sums.size === 0) return [write(0)]
  return [...sums].map(([coin, amount]) => (isNamed ? `${write(amount)} ${coin}` : write(amount)))
}

/**
 * Whether redeeming now may cost interest. A locked stake whose end is unknown may still run, and so may one that has
 * only just ended: the phone's clock may be fast. An end without its time zone can be wrong by most of a day.
 */
export function losesInterest(order: EarnOrder, now: number): boolean {
  if (order.lockDays <= 0) return false
  const end = endOf(order)
  const doubt = hasZone(order.completeAt) ? 2 * HOUR : DAY
  return end === undefined || now < end + doubt
}

/**
 * What ending a stake early takes of the stake itself: "−20 USDT (2%)". Only the product says so, and an order names
 * its product by title, coin and term alone.
 */
export function earlyExitText(
  { name, coin, lockDays, amount }: EarnOrder,
  products: readonly EarnProduct[] = [],
): string {
  const own = products.filter((one) => one.name === name && one.coin === coin && one.days === lockDays)
  if (own.length === 0) return '--'
  const penalty = Math.max(...own.map((one) => one.penalty))
  return penalty > 0 ? `−${fmtCoins((amount * penalty) / 100, 8)} ${coin} (${fmtAmount(penalty, 2)}%)` : ''
}
