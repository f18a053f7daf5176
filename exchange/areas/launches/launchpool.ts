/*
 * Runs reward pools in which people freeze a coin and earn another by the hour. Pools are fixed
 * descriptions, while each person's stake and rewards live in one position per pool, made on first
 * use. Rewards are not added by a timer: they are counted up to the present whenever a position is
 * read or changed, so that count has to come before any change of the stake. Staking, claiming and
 * unstaking share one guard against repeated request ids. An ended pool with a waiting stake is
 * set up for the demo account at the end.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { freeze, move, writeDown, type Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { utcTime } from '../../times.ts'

const [HOUR, DAY] = [3_600_000, 86_400_000]
const zero = new Big(0)

interface Pool {
  id: number
  name: string
  stakeCoin: string
  rewardCoin: string
  status: string
  opensAfter: number
  closesAfter: number
  /**
   * Given out evenly over the whole running time of the pool.
   */
  totalReward: number
  /** What others have staked, in the stake coin. */
  staked: number
  /**
   * The minimum holds for each single stake, the maximum for a person's sum in the pool.
   */
  min: string
  max: string
  apr?: number
}

/**
 * Status is written in mixed case and does not change with time, so the stake route ignores case
 * and also looks at the clock.
 */
const pools: Pool[] = [
  {
    ...{ id: 71, name: 'Lumen Grid', stakeCoin: 'USDT', rewardCoin: 'LMG', status: 'active' },
    ...{ opensAfter: -3 * DAY, closesAfter: 4 * DAY + 2 * HOUR, totalReward: 5_000_000, staked: 400_000 },
    ...{ min: '10', max: '50000', apr: 38.5 },
  },
  {
    ...{ id: 72, name: '', stakeCoin: 'BNB', rewardCoin: 'HBP', status: 'ACTIVE' },
    ...{ opensAfter: -DAY, closesAfter: 11 * HOUR, totalReward: 12_000_000, staked: 2100 },
    ...{ min: '0.05', max: '500' },
  },
  {
    ...{ id: 73, name: 'Quill', stakeCoin: 'ETH', rewardCoin: 'QLL', status: 'ENDED' },
    ...{ opensAfter: -12 * DAY, closesAfter: -2 * DAY, totalReward: 800_000, staked: 900 },
    ...{ min: '0.01', max: '100', apr: 12 },
  },
  {
    ...{ id: 74, name: 'Tessera', stakeCoin: 'USDT', rewardCoin: 'TSR', status: 'UPCOMING' },
    ...{ opensAfter: 2 * DAY, closesAfter: 9 * DAY, totalReward: 150_000, staked: 0 },
    ...{ min: '10', max: '20000', apr: 0 },
  },
]

interface Position {
  person: Person
  pool: Pool
  staked: Big
  /**
   * Grows with each stake and is not lowered by unstaking.
   */
  everStaked: Big
  /**
   * Everything earned so far, including what was already claimed; the claimable part is accrued
   * minus claimed.
   */
  accrued: Big
  /** Until when rewards have been counted. */
  countedTo: number
  claimed: Big
  history: Record<string, unknown>[]
}

/** Coins that stay frozen in the spot wallet while they farm a new token. */
export default function launchpool(exchange: Exchange): void {
  const openedAt = exchange.now()
  const positions: Position[] = []
  /** Request ids that were carried out. */
  const done = new Set<string>()
  const endOf = ({ closesAfter }: Pool) => openedAt + closesAfter
  // Reward coins per hour. Pool 71 runs 170 hours, so 5,000,000 / 170 gives about 29,411.76.
  const emission = ({ totalReward, opensAfter, closesAfter }: Pool) =>
    totalReward / ((closesAfter - opensAfter) / HOUR)

  /** Adds a position's share of what the pool has given out since the last count. */
  function accrue(position: Position): void {
    const { pool, staked } = position
    // Rewards stop at the pool's end, however late the count is made.
    const until = Math.min(exchange.now(), endOf(pool))
    // A position first made after the end has countedTo beyond until; the 0 keeps its rewards from
    // going negative.
    const hours = Math.max(0, until - position.countedTo) / HOUR
    // The tiny addend keeps the divisor above 0 when nobody has staked. With 100,000 beside the
    // 400,000 of pool 71 the share is 0.2, or about 5,882 coins an hour.
    const share = staked.div(staked.plus(pool.staked).plus(1e-9))
    position.accrued = position.accrued.plus(share.times(emission(pool)).times(hours)).round(8, Big.roundDown)
    // Never moves back, so no hour is counted twice.
    position.countedTo = Math.max(position.countedTo, until)
  }
  // Returns the one position of this person in this pool, or adds an empty one that starts
  // counting now.
  function positionOf(person: Person, pool: Pool): Position {
    const known = positions.find((one) => one.person === person && one.pool === pool)
    if (known) return known
    const sums = { staked: zero, everStaked: zero, accrued: zero, claimed: zero }
    const position: Position = { person, pool, ...sums, countedTo: exchange.now(), history: [] }
    positions.push(position)
    return position
  }
  // Puts the newest entry first. The key is chosen from the length before the insertion, so the
  // first entry has created_at, the second createdAt, and so on in turn.
  const note = ({ history }: Position, opType: string, coin: string, amount: Big, at = exchange.now()) =>
    history.unshift({
      opType,
      coin,
      amount: amount.toFixed(),
      status: 'DONE',
      [history.length % 2 ? 'createdAt' : 'created_at']: utcTime(at),
    })

  exchange.post('/uc/launchpool/list', { session: 'needed' }, () =>
    pools.map((pool) => {
      const { opensAfter, closesAfter, staked, min, max, ...shown } = pool
      // The part of the running time gone by: below 0 before the start and above 1 after the end,
      // hence the clamp below. Pool 71 starts at 72 / 170, about 0.42.
      const passed = (exchange.now() - openedAt - opensAfter) / (closesAfter - opensAfter)
      // Start and end swap formats by id: an odd pool sends a number for the start and text for
      // the end, an even one the reverse.
      return {
        ...shown,
        startTime: pool.id % 2 ? openedAt + opensAfter : utcTime(openedAt + opensAfter),
        endTime: pool.id % 2 ? utcTime(endOf(pool)) : endOf(pool),
        distributedReward: String(pool.totalReward * Math.max(0, Math.min(1, passed))),
        emissionPerHour: emission(pool).toFixed(4),
        minStake: min,
        maxStakePerUser: max,
        totalStaked: String(staked),
        participantCount: 1240,
      }
    }),
  )

  exchange.post('/uc/launchpool/my-positions', { session: 'needed' }, ({ person }) =>
    positions
      .filter((position) => position.person === person)
      .map((position) => {
        // Comes before the fields are read, because counting replaces accrued with a new value.
        accrue(position)
        const { pool, staked, everStaked, accrued, claimed, history } = position
        const sums = {
          stakedAmount: staked.toFixed(),
          accruedReward: accrued.toFixed(),
          claimedReward: claimed.toFixed(),
        }
        const own = { projectId: String(pool.id), ...sums, status: staked.gt(0) ? 'ACTIVE' : 'CLOSED' }
        const around = { totalEverStaked: everStaked.toNumber(), history }
        // Pools with an odd id nest the person's own figures under position; the others send them
        // flat.
        return pool.id % 2 ? { position: own, ...around } : { ...own, ...around }
      }),
  )

  const poolOf = (id: string | undefined): Pool => {
    const pool = pools.find((one) => String(one.id) === id)
    if (!pool) throw refuse(404, 'There is no such pool')
    return pool
  }
  /** Acts once for each request id: a repeated one changes nothing and gets the same answer. */
  function once(person: Person, reqId: string | undefined, act: () => void): void {
    // The person is part of the key, so two people may use the same request id. The route is not,
    // so one person's ids are shared by stake, claim and unstake.
    const key = `${person.id} ${reqId}`
    if (done.has(key)) return
    act()
    // Marked only after success: a refusal throws out of act, and the same id can then be tried
    // again.
    done.add(key)
  }

  exchange.post(
    '/uc/launchpool/stake',
    { session: 'needed', form: ['projectId', 'amount', 'reqId'] },
    ({ person, form: { projectId, amount = '', reqId } }) =>
      once(person, reqId, () => {
        const pool = poolOf(projectId)
        if (pool.status.toUpperCase() !== 'ACTIVE' || exchange.now() >= endOf(pool))
          throw refuse(500, 'This pool takes no stakes')
        const stake = readSum(amount)
        const position = positionOf(person, pool)
        if (stake.lt(pool.min)) throw refuse(500, `The minimum stake is ${pool.min} ${pool.stakeCoin}`)
        if (position.staked.plus(stake).gt(pool.max))
          throw refuse(500, 'This is more than one person may stake')
        // Settles the time up to now at the old stake; afterwards the larger stake would be
        // applied to those hours too.
        accrue(position)
        if (!freeze(person, 'spot', pool.stakeCoin, stake)) throw refuse(500, 'Insufficient balance')
        const reason = { kind: 'LAUNCHPOOL_STAKE', number: `LP${pool.id}`, memo: pool.name }
        // The freeze above is given no reason, so the line for the log is written separately.
        writeDown(person, 'spot', pool.stakeCoin, stake.times(-1), reason)
        position.staked = position.staked.plus(stake)
        position.everStaked = position.everStaked.plus(stake)
        note(position, 'STAKE', pool.stakeCoin, stake)
      }),
  )

  exchange.post(
    '/uc/launchpool/claim',
    { session: 'needed', form: ['projectId', 'reqId'] },
    ({ person, form }) =>
      once(person, form.reqId, () => {
        const pool = poolOf(form.projectId)
        const position = positionOf(person, pool)
        accrue(position)
        const due = position.accrued.minus(position.claimed)
        if (due.lte(0)) throw refuse(500, 'Nothing to claim yet')
        const reason = { kind: 'LAUNCHPOOL_REWARD', number: `LP${pool.id}`, memo: pool.name }
        move(person, 'spot', pool.rewardCoin, due, reason)
        // Set to the full accrued sum, not to due: with 12 accrued and 5 claimed, 7 is paid and
        // claimed becomes 12.
        position.claimed = position.accrued
        note(position, 'CLAIM', pool.rewardCoin, due)
      }),
  )

  exchange.post(
    '/uc/launchpool/unstake',
    { session: 'needed', form: ['projectId', 'reqId'] },
    ({ person, form }) =>
      once(person, form.reqId, () => {
        const pool = poolOf(form.projectId)
        const position = positionOf(person, pool)
        const { staked } = position
        if (exchange.now() < endOf(pool)) throw refuse(500, 'This pool has not ended')
        if (staked.lte(0)) throw refuse(500, 'Nothing is staked here')
        // Has to run while the stake is still set, or the hours since the last count would earn
        // nothing. The rewards stay claimable after the coins are back.
        accrue(position)
        // A negative amount releases frozen coins.
        freeze(person, 'spot', pool.stakeCoin, staked.times(-1))
        const reason = { kind: 'LAUNCHPOOL_UNSTAKE', number: `LP${pool.id}`, memo: pool.name }
        writeDown(person, 'spot', pool.stakeCoin, staked, reason)
        position.staked = zero
        note(position, 'UNSTAKE', pool.stakeCoin, staked)
      }),
  )

  // A stake that waits to be taken back.
  const { demo } = exchange
  const old = positionOf(demo, pools[2]!)
  // Set back from the present, so the first count covers the 9 days until the pool's end: 0.4 /
  // 900.4 of 720,000 coins, about 319.86.
  old.countedTo = openedAt - 11 * DAY
  old.staked = old.everStaked = new Big('0.4')
  // The coins are credited first so that there is something to freeze.
  move(demo, 'spot', 'ETH', '0.4')
  freeze(demo, 'spot', 'ETH', '0.4')
  note(old, 'STAKE', 'ETH', new Big('0.4'), openedAt - 11 * DAY)
}
