import type { Href } from 'expo-router'
import { entryOf } from '#/core/answers/readAnswer'
import { percentOfWhole } from '#/core/format/numbers'
import { fold } from '#/core/format/text'
import type { RewardBadge, RewardsOverview, RewardTask } from './rewardRecords'

export const isClaimable = ({ completed, claimed }: RewardTask): boolean => completed && !claimed

export const isBlank = ({ tasks, badges, history, checkedDays }: RewardsOverview): boolean =>
  [tasks, badges, history, checkedDays].every((list) => list.length === 0)

/** How much of a task is done, from 0 to 100. */
export const taskPercent = ({ progress, target, completed }: RewardTask): number =>
  target <= 0 && completed ? 100 : percentOfWhole(progress, target)

export type TaskFilter = 'all' | 'claimable' | 'done'

export function findTasks(tasks: readonly RewardTask[], filter: TaskFilter, search: string): RewardTask[] {
  const words = fold(search)
  return tasks.filter(
    (task) =>
      (filter === 'all' || (filter === 'done' ? task.claimed : isClaimable(task))) &&
      fold(`${task.name} ${task.description}`).includes(words),
  )
}

const isPoints = (unit: string) => unit.toUpperCase() === 'POINTS'
export const paysMoney = (tasks: readonly RewardTask[]): boolean =>
  tasks.some(({ rewardUnit }) => rewardUnit !== '' && !isPoints(rewardUnit))

/** What the claimed tasks have paid, by unit, in the order in which the units first occur. */
export function earnedSums(tasks: readonly RewardTask[]): [unit: string, sum: number][] {
  const sums = new Map<string, number>()
  for (const { claimed, reward, rewardUnit } of tasks)
    if (claimed && reward > 0) sums.set(rewardUnit, (sums.get(rewardUnit) ?? 0) + reward)
  return [...sums]
}

type Place = Href & string
const byKey: Record<string, Place | undefined> = {
  trade: '/(tabs)/trade',
  trade_volume_1k: '/(tabs)/trade',
  daily_trade_100: '/(tabs)/trade',
  weekly_trade_5k: '/(tabs)/trade',
  deposit: '/wallet/deposit',
  referral: '/referral',
  kyc: '/profile/kyc',
  login: undefined,
  social: undefined,
}
const byIcon: Record<string, Place | undefined> = {
  trade: '/(tabs)/trade',
  deposit: '/wallet/deposit',
  referral: '/referral',
}

/** The screen on which an unfinished task is done; undefined when the app has none for it. */
export function taskGoRoute({ completed, claimed, taskKey, icon }: RewardTask): Place | undefined {
  if (completed || claimed) return undefined
  const key = taskKey.toLowerCase()
  return Object.hasOwn(byKey, key) ? byKey[key] : entryOf(byIcon, icon)
}

export type TaskKind =
  | 'deposit'
  | 'withdraw'
  | 'trade'
  | 'futures'
  | 'friends'
  | 'identity'
  | 'daily'
  | 'savings'
  | 'level'
  | 'other'

const kinds: [TaskKind, RegExp][] = [
  ['deposit', /deposit|fund|top.?up/],
  ['withdraw', /withdraw/],
  ['trade', /trade|spot|order|buy|sell|volume/],
  ['futures', /futures|contract|leverage|margin/],
  ['friends', /refer|invite|friend|affiliate/],
  ['identity', /verif|kyc|identity/],
  ['daily', /login|sign.?in|check.?in|daily/],
  ['savings', /stake|earn|saving/],
  ['level', /vip|level|tier|upgrade/],
]
/** Guesses from a task's words what it is about, for its icon. The first pattern that fits decides. */
export function taskKind({ name, description }: RewardTask): TaskKind {
  const words = `${name} ${description}`.toLowerCase()
  return kinds.find(([, pattern]) => pattern.test(words))?.[0] ?? 'other'
}

export const MILESTONE_LADDER = [100, 500, 1000, 2500, 5000, 10_000, 25_000, 50_000, 100_000]
const LAST_STEP = 100_000

/** The points to reach next; above the ladder, every further hundred thousand. */
export const nextMilestone = (points: number): number =>
  MILESTONE_LADDER.find((step) => step > points) ?? Math.ceil((points + 1) / LAST_STEP) * LAST_STEP

export type BadgeGroup = 'volume' | 'age' | 'milestones' | 'other'
const groupOf: Record<string, BadgeGroup | undefined> = {
  volume: 'volume',
  age: 'age',
  kyc: 'milestones',
  deposit: 'milestones',
}

/** The groups in the order in which they show, without the empty ones. */
export function badgeGroups(badges: readonly RewardBadge[]): [BadgeGroup, RewardBadge[]][] {
  const groups: BadgeGroup[] = ['volume', 'age', 'milestones', 'other']
  return groups
    .map((group): [BadgeGroup, RewardBadge[]] => [
      group,
      badges.filter(({ category }) => (entryOf(groupOf, category) ?? 'other') === group),
    ])
    .filter(([, list]) => list.length > 0)
}

/** How far a badge is, from 0 to 100; at least 3 once it was begun, so that the bar shows it. */
export function badgePercent({ progress, target }: RewardBadge): number {
  const percent = percentOfWhole(progress, target)
  return percent > 0 ? Math.max(3, percent) : 0
}
