/*
 * Shows a person's tasks, badges and check-in days, and pays the reward of a finished task as
 * points or as coins in the spot wallet. Both routes go through tasksOf, which brings the progress
 * up to date first, so that the page and a claim judge a task alike. The time of a claim is kept
 * on the person's own copy of the task; it blocks a second payment and puts the task into the
 * history. Badges come from a fixed table and pay nothing.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { move, type Person } from '../../people.ts'
import { pointsOf } from './rewardPoints.ts'

const DAY = 86_400_000

interface Task {
  id: number
  name: string
  description: string
  reward: number
  /**
   * Missing means USDT, which both the history and the claim fill in. The spelling of points
   * varies between tasks, so the claim compares it in upper case.
   */
  rewardUnit?: string
  progress: number
  target: number
  taskKey?: string
  icon?: string
  claimedAt?: number
}

/**
 * What the last argument holds wins over the defaults. "Follow us" names no reward and so pays the
 * default 50.
 */
const task = (id: number, name: string, description: string, rest: Partial<Task>): Task => ({
  ...{ id, name, description, reward: 50, progress: 0, target: 1 },
  ...rest,
})

/**
 * A function rather than a constant, because progress and claim times are written into the tasks:
 * each person needs objects of their own.
 */
const tasks = (now: number): Task[] => [
  task(11, 'Daily login', 'Log in to your account', {
    ...{ reward: 10, rewardUnit: 'POINTS', progress: 1, taskKey: 'login' },
  }),
  task(12, 'Trade $1,000', 'Reach a spot volume of $1,000', {
    ...{ reward: 5, progress: 1000, target: 1000, taskKey: 'TRADE_VOLUME_1K' },
  }),
  task(13, 'Verify your identity', 'Complete KYC level 1', {
    ...{ reward: 100, rewardUnit: 'Points', progress: 1, taskKey: 'kyc' },
  }),
  task(14, 'First deposit', 'Fund your wallet with $100 or more', {
    ...{ reward: 2.5, rewardUnit: 'USDT', progress: 40, target: 100, taskKey: 'deposit' },
  }),
  task(15, 'Invite three friends', 'They have to trade once', {
    ...{ reward: 300, rewardUnit: 'POINTS', progress: 1, target: 3, icon: 'referral' },
  }),
  task(16, 'Follow us', 'On any social network', { rewardUnit: 'POINTS', taskKey: 'social' }),
  task(17, 'Stake for a week', 'Any coin counts', {
    ...{ reward: 1.25, rewardUnit: 'USDT', progress: 7, target: 7, claimedAt: now - 2 * DAY },
  }),
]

/**
 * Each row holds name, description, icon, progress reached, target and category. A target of 0
 * keeps a badge locked, since unlocking asks for a target above 0.
 */
const badges = [
  ['First trade', 'Filled an order', '🎯', 1, 1, 'volume'],
  ['Volume 10K', 'Traded $10,000', '📈', 6200, 10_000, 'volume'],
  ['One year', 'With us for a year', '🎂', 365, 365, 'age'],
  ['Verified', 'Identity confirmed', '🛡️', 1, 1, 'kyc'],
  ['Big deposit', 'Deposited $50,000', '💎', 100, 50_000, 'deposit'],
  ['Early bird', 'Joined in the first month', '', 0, 0, undefined],
] as const

/** Whoever has just registered has done nothing yet but log in. */
function progressOf(person: Person, { taskKey, progress, target }: Task): number {
  // For anybody but a newcomer, the progress already in the list stands. The cases below are for
  // newcomers: identity and deposits are read from their data, and the remaining tasks stay at 0.
  if (!person.newcomer || taskKey === 'login') return progress
  if (taskKey === 'kyc') return person.record.realNameStatus === 2 ? 1 : 0
  if (taskKey !== 'deposit') return 0
  // Only USDT deposits count, and the sum stops at the target: 30 and 90 make 120, which is shown
  // as 100.
  const paidIn = person.ledger.filter(({ kind, coin }) => kind === 'deposit' && coin === 'USDT')
  return Math.min(
    target,
    paidIn.reduce((sum, { change }) => sum + Number(change), 0),
  )
}

/** Small tasks that pay points or money, once each. */
export default function rewardTasks(exchange: Exchange): void {
  const lists = new WeakMap<Person, Task[]>()
  const tasksOf = (person: Person) => {
    const list = lists.get(person) ?? tasks(exchange.now())
    // Stored at once, because a fresh list on the next request would forget what was claimed.
    lists.set(person, list)
    for (const one of list) {
      one.progress = progressOf(person, one)
      // The list starts with one task already claimed. A newcomer has no progress there, so the
      // claim is removed; otherwise the history would show a payment for an unfinished task.
      if (one.progress < one.target) delete one.claimedAt
    }
    return list
  }
  const time = (at: number) => new Date(at).toISOString()

  exchange.get('/uc/rewards/tasks', { session: 'needed' }, ({ person }) => {
    // Counts days from Monday as 0, where getDay starts with Sunday. A Thursday is 4, and (4 + 6)
    // % 7 gives 3. The days before it are 0, 1 and 2, and with day 1 left out as missed, the
    // check-ins are 0 and 2.
    const today = (new Date(exchange.now()).getDay() + 6) % 7
    return {
      tasks: tasksOf(person).map(({ claimedAt, ...one }) => ({
        ...one,
        // The service sends this number as a text.
        progress: String(one.progress),
        completed: one.progress >= one.target ? 1 : 0,
        claimed: claimedAt !== undefined,
        claimedAt: claimedAt === undefined ? null : time(claimedAt),
      })),
      badges: badges.map(([name, description, icon, reached, target, category], index) => {
        const progress = person.newcomer ? 0 : reached
        return {
          ...{ id: index + 1, name, description, icon, progress, target, category },
          unlocked: target > 0 && progress >= target,
        }
      }),
      history: tasksOf(person)
        .filter(({ claimedAt }) => claimedAt !== undefined)
        .map(({ id, name, reward, rewardUnit = 'USDT', claimedAt }) => ({
          ...{ id, type: name, amount: String(reward), unit: rewardUnit, status: 'Paid' },
          date: time(claimedAt!).slice(0, 10),
        })),
      checkedDays: person.newcomer
        ? []
        : Array.from({ length: today }, (_, day) => day).filter((day) => day !== 1),
      totalPoints: pointsOf(person).earned,
    }
  })

  exchange.post('/uc/rewards/claim', { session: 'needed', form: ['taskId'] }, ({ person, form }) => {
    // An unknown id gets the same refusal as an unfinished task.
    const one = tasksOf(person).find(({ id }) => String(id) === form.taskId)
    if (!one || one.progress < one.target) throw refuse(500, 'This task is not finished yet')
    if (one.claimedAt !== undefined) throw refuse(500, 'This reward was already claimed')
    // Noted before paying, so that the next claim of this task meets the refusal above.
    one.claimedAt = exchange.now()
    const { reward, rewardUnit = 'USDT', id } = one
    if (rewardUnit.toUpperCase() === 'POINTS') pointsOf(person).earned += reward
    else move(person, 'spot', rewardUnit, reward, { kind: 'REWARD_CLAIM', number: `T${id}` })
  })
}
