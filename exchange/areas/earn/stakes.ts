/*
 * Lets people stake, claim and redeem, and works out what they have earned. An order freezes its
 * amount in the earn wallet, or moves a machine's rent out of it, and then joins the list `all`.
 * Earnings are not stored: `earned` derives them from the time passed on each call, `claimed`
 * holds what was paid out, and the difference is due. The demo account's history goes through the
 * same `add` at start-up.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { freeze, move, writeDown, type Person } from '../../people.ts'
import { written } from '../wallet/ledgerRows.ts'
import { planRow, plans as offered, type Plan } from './earnPlans.ts'

const DAY = 86_400_000

interface Stake {
  id: number
  person: Person
  plan: Plan
  /**
   * Zero for a rented machine, whose rent does not come back.
   */
  amount: Big
  at: number
  /** When its term ends; nothing for what can be ended at any time. */
  endsAt: number | undefined
  /** 0 runs, 2 completed, 3 cancelled. */
  status: number
  /**
   * Stops the earnings, so an ended stake keeps showing the same figure as long as prices play no
   * part in it.
   */
  endedAt: number | undefined
  claimed: Big
}

/** Stakes stay frozen in the earn wallet; the rent of a machine leaves it. */
export default function stakes(exchange: Exchange): void {
  const { prices, demo } = exchange
  const plans = offered.map((plan) => ({ ...plan }))
  const all: Stake[] = []
  // The last number given out; the first stake gets 880,101. Odd and even ids get different field
  // names in `row`.
  let number = 880_100

  // Only makes the record; wallets are the caller's business. `others` is spread last, so it can
  // override the status and the end.
  function add(person: Person, plan: Plan, amount: Big, at: number, others: Partial<Stake> = {}): Stake {
    const endsAt = plan.days > 0 ? at + plan.days * DAY : undefined
    const fresh = { status: 0, endedAt: undefined, claimed: new Big(0) }
    const stake = { id: ++number, person, plan, amount, at, endsAt, ...fresh, ...others }
    all.push(stake)
    return stake
  }
  /** Adds a stake from before the exchange was opened. */
  function remember(person: Person, plan: Plan, amount: Big, at: number, others: Partial<Stake> = {}): void {
    // An ended stake holds no money and needs only its record. A running one gets its amount paid
    // in first, so that there is something to freeze.
    if (add(person, plan, amount, at, others).status !== 0) return
    move(person, 'earn', plan.coin, amount)
    freeze(person, 'earn', plan.coin, amount)
  }

  /** What a stake has earned so far, in the coin that it pays in. */
  function earned({ plan, amount, at, endsAt = Infinity, endedAt = Infinity }: Stake): Big {
    // Counts up to now, the end of the term or the early end, whichever is first: a 30-day stake
    // seen on day 45 has earned 30 days.
    const days = Math.max(0, Math.min(exchange.now(), endsAt, endedAt) - at) / DAY
    // Machines pay for whole days only: 12.9 days at 0.0000165 give 0.000198.
    if (plan.contract) return new Big(plan.contract.dailyYield).times(Math.floor(days))
    // 1500 at 5.2 % a year for 200 days earns about 42.74.
    const own = amount.times(plan.rate / 100 / (plan.daily ? 1 : 365)).times(days)
    // Uses today's prices for the whole period, so a reward in another coin moves with the market
    // even for days long past.
    const worth = plan.rewardCoin ? prices.of(plan.coin) / prices.of(plan.rewardCoin) : 1
    return own.times(worth).round(8, Big.roundDown)
  }
  /** Machines pay every day by themselves. */
  const claimedOf = (stake: Stake) => (stake.plan.contract ? earned(stake) : stake.claimed)

  function row(stake: Stake): Record<string, unknown> {
    const { id, plan, amount, at, endsAt, status } = stake
    const time = (ms: number) => `${written(ms)}+08:00`
    // Nothing for a plan that pays in its own coin: its earnings then stand under `profit` or
    // `interest`. Otherwise that field is 0 and the reward fields carry them.
    const pays = plan.contract ? 'BTC' : plan.rewardCoin
    return {
      id,
      fromCoinName: plan.coin,
      title: plan.title,
      money: amount.toFixed(8),
      rate: plan.rate,
      interestPeriod: plan.daily ? 'daily' : 'annual',
      [id % 2 ? 'profit' : 'interest']: pays ? 0 : earned(stake).toFixed(),
      status: id % 2 ? String(status) : status,
      day: plan.days,
      [id % 2 ? 'planType' : 'transactionType']: plan.mining ? 1 : 0,
      createDate: time(at),
      [id % 2 ? 'completeAt' : 'completeDate']: endsAt && time(endsAt),
      rewardCoinName: pays,
      rewardAccrued: pays ? earned(stake).minus(claimedOf(stake)).toFixed() : null,
      rewardClaimed: pays && claimedOf(stake).toFixed(),
      rentAmount: plan.contract?.rent,
      fixedDailyYield: plan.contract?.dailyYield,
    }
  }

  exchange.get(
    '/uc/v2024/lock-mining/page-query',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ query }) => {
      return { content: pageOf(plans, query).map(planRow), totalElements: plans.length }
    },
  )

  exchange.get(
    '/uc/v2024/lock-mining-order/order-list',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person, query }) => {
      // The demo stakes are not added in order of time, so sorting is needed to put the newest
      // first.
      const mine = all.filter((stake) => stake.person === person).sort((one, other) => other.at - one.at)
      return { records: pageOf(mine, query).map(row), total: String(mine.length) }
    },
  )

  exchange.post(
    '/uc/v2024/lock-mining-order/submit-order',
    { session: 'needed', query: ['money', 'productId'] },
    ({ person, query: { money = '', productId } }) => {
      const plan = plans.find(({ id }) => String(id) === productId)
      if (!plan) throw refuse(404, 'This product is no longer offered')
      if (!/^\d+(\.\d+)?$/.test(money)) throw refuse(400, `money "${money}" is not a plain sum`)
      // The rent takes the place of `money`, so a machine is ordered with a plain `0`.
      if (plan.contract && money !== '0') throw refuse(400, 'A contract has a price of its own')
      const amount = new Big(plan.contract?.rent ?? money)
      if (amount.lte(0) || amount.lt(plan.min ?? 0) || (plan.max !== undefined && amount.gt(plan.max)))
        throw refuse(500, 'This amount is outside the limits of the product')
      if (plan.capacity !== undefined && amount.plus(plan.sold).gt(plan.capacity))
        throw refuse(500, 'Not enough capacity is left')

      const kind = plan.contract ? 'MINING_DEPOSIT' : plan.mining ? 'MINING_STAKE' : 'STAKE'
      // `add` raises the counter before using it, so this is the id the stake will get. Nothing
      // between here and `add` may take a number.
      const reason = { kind, number: `E${number + 1}`, memo: plan.title }
      // `move` takes the reason along, `freeze` does not, so a frozen stake gets its ledger entry
      // separately below.
      const isPaid = plan.contract
        ? move(person, 'earn', plan.coin, amount.times(-1), reason)
        : freeze(person, 'earn', plan.coin, amount)
      if (!isPaid) throw refuse(500, 'Insufficient balance')
      if (!plan.contract) writeDown(person, 'earn', plan.coin, amount.times(-1), reason)
      plan.sold += amount.toNumber()
      add(person, plan, plan.contract ? new Big(0) : amount, exchange.now())
    },
  )

  // Finds a person's own running stake. Machines count as not found, so they can be neither
  // redeemed nor claimed from.
  function running(person: Person, id: string | undefined): Stake {
    const stake = all.find((one) => one.person === person && String(one.id) === id)
    if (!stake || stake.plan.contract) throw refuse(404, 'There is no such order')
    if (stake.status !== 0) throw refuse(500, 'This order has already ended')
    return stake
  }
  // Pays what was earned since the last payout and adds it to `claimed`, so a second call at the
  // same moment and prices pays nothing.
  function payOut(stake: Stake): void {
    const { person, plan } = stake
    const due = earned(stake).minus(stake.claimed)
    const kind = plan.mining ? 'MINING_REWARD' : 'STAKING_REWARD'
    const reason = { kind, number: `E${stake.id}`, memo: plan.title }
    if (due.gt(0)) move(person, 'earn', plan.rewardCoin ?? plan.coin, due, reason)
    stake.claimed = stake.claimed.plus(due)
  }

  exchange.post(
    '/uc/v2024/lock-mining-order/redeem',
    { session: 'needed', query: ['orderId'] },
    ({ person, query }) => {
      const stake = running(person, query.orderId)
      // A stake without a term gets 0 here and is therefore never early.
      const { plan, amount, endsAt = 0 } = stake
      const isEarly = endsAt > exchange.now()
      // Leaving early forfeits what has not been claimed; earlier claims are kept.
      if (!isEarly) payOut(stake)
      // With a penalty of 2, a stake of 600 gives back 588.
      const back = isEarly ? amount.times(1 - (plan.penalty ?? 0) / 100) : amount
      const kind = plan.mining ? 'MINING_UNSTAKE' : 'UNSTAKE'
      // Frees the whole stake first, then takes off the penalty, here -12, or 0 without one. The
      // ledger shows the 588 that came back.
      freeze(person, 'earn', plan.coin, amount.times(-1))
      move(person, 'earn', plan.coin, back.minus(amount))
      writeDown(person, 'earn', plan.coin, back, { kind, number: `E${stake.id}`, memo: plan.title })
      stake.status = isEarly ? 3 : 2
      stake.endedAt = exchange.now()
    },
  )

  exchange.post(
    '/uc/v2024/lock-mining-order/claim-reward',
    { session: 'needed', query: ['orderId'] },
    ({ person, query }) => {
      const stake = running(person, query.orderId)
      // Plans that pay in their own coin have nothing to claim; they pay on redeeming.
      if (!stake.plan.rewardCoin || earned(stake).lte(stake.claimed))
        throw refuse(500, 'Nothing to claim yet')
      payOut(stake)
    },
  )

  // The demo account has staked every three days for half a year, and still holds the very first stake.
  const plan = (id: number) => plans.find((one) => one.id === id)!
  const ago = (days: number) => exchange.now() - days * DAY
  remember(demo, plan(101), new Big(1500), ago(200))
  // Sixty ended stakes, begun from 190 down to 13 days ago and each closed after two days. Every
  // seventh is 0.25 ETH in plan 202, every fifth was cancelled: place 0 is both, place 1 is a
  // completed 55 USDT.
  for (let place = 0; place < 60; place++) {
    const at = ago(190 - place * 3)
    const ended = { status: place % 5 ? 2 : 3, endedAt: at + 2 * DAY }
    remember(demo, plan(place % 7 ? 101 : 202), new Big(place % 7 ? 50 + place * 5 : '0.25'), at, ended)
  }
  // From here on the stakes still run, so each puts its amount into the demo's earn wallet and
  // freezes it.
  remember(demo, plan(104), new Big('0.8'), ago(20))
  remember(demo, plan(106), new Big('0.025'), ago(6))
  remember(demo, plan(201), new Big(400), ago(9))
  remember(demo, plan(203), new Big(0), ago(12))
  // This term ends a minute after the exchange has opened.
  remember(demo, plan(102), new Big(600), ago(30) + 60_000)
}
