/*
 * Lends USDT against pledged coins and follows each loan to its end. Debt is worked out on demand
 * from the principal, the interest already counted and the time since, and the loan-to-value ratio
 * follows from it and the current price. Creating, repaying and adding collateral move money in
 * the spot wallet first and then change the loan and note an event. A check every second sells the
 * collateral of loans that reach their liquidation level. The demo account's past loans are built
 * at the end with the same helpers.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move, type Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { localTime } from '../../times.ts'

const DAY = 86_400_000
const zero = new Big(0)

/** Coins that may be pledged, and their loan-to-value levels: at the start, for a margin call, for liquidation. */
const configs = [
  { id: 1, coin: 'BTC', levels: [0.7, 0.78, 0.88], rate: 0.00035, days: 180 },
  { id: 2, coin: 'ETH', levels: [0.65, 0.75, 0.85], rate: 0.0004, days: 180 },
  { id: 3, coin: 'BNB', levels: [0.6, 0.72, 0.82], rate: 0.00045, days: 90 },
  { id: 4, coin: 'SOL', levels: [0.55, 0.7, 0.8], rate: 0.0005, days: 90 },
  { id: 5, coin: 'DOGE', levels: [0.4, 0.6, 0.75], rate: 0.0008, days: 0 },
] as const
/**
 * Taken from the constant list, so levels is a tuple of exactly three numbers and can be indexed
 * without checks.
 */
type Config = (typeof configs)[number]

/**
 * MARGIN_CALL is worked out from the current ratio and not stored in a loan; the last three, like
 * REPAID, are final.
 */
const [ACTIVE, REPAID, MARGIN_CALL, LIQUIDATED, REJECTED] = [1, 2, 3, 4, 7]

interface Loan {
  id: number
  person: Person
  config: Config
  collateral: Big
  principal: Big
  /**
   * Interest counted up to countedTo and not yet paid; what has grown since is added by debtOf.
   */
  interest: Big
  /** What was lent at the start, and the interest paid so far. */
  lent: Big
  interestPaid: Big
  /** Until when interest has been counted. */
  countedTo: number
  at: number
  dueAt: number
  /** The last status; undefined while the loan runs. */
  closed?: number
  /** The sums of a closed loan, whose own are 0. */
  original?: { loan: Big; collateral: Big; interest: Big }
  /**
   * Newest first.
   */
  events: Record<string, unknown>[]
}

/** USDT lent against coins that the exchange keeps meanwhile. */
export default function loans(exchange: Exchange): void {
  const { prices, demo } = exchange
  const all: Loan[] = []

  const rateOf = ({ config }: Loan) => new Big(config.rate)
  // Simple interest on the principal alone, so unpaid interest earns none. For 1000 USDT at
  // 0.00035 a day, 10 days add 3.5 and the debt is 1003.5. A closed loan owes 0.
  const debtOf = (loan: Loan): Big => {
    if (loan.closed !== undefined) return zero
    const days = (exchange.now() - loan.countedTo) / DAY
    return loan.principal.plus(loan.interest).plus(loan.principal.times(rateOf(loan)).times(days))
  }
  // Debt divided by the collateral's present worth, to six decimals. Without collateral it is 0,
  // which also avoids dividing by 0.
  const ltvOf = (loan: Loan, debt = debtOf(loan), collateral = loan.collateral): Big =>
    collateral.gt(0) ? debt.div(collateral.times(prices.of(loan.config.coin))).round(6) : zero
  const countInterest = (loan: Loan): void => {
    // Must come before countedTo moves, since debtOf reads the old time to find what has grown;
    // the other way round that interest would vanish.
    loan.interest = debtOf(loan).minus(loan.principal)
    loan.countedTo = exchange.now()
  }
  // Follows the market both ways: a running BTC loan is a margin call from 0.78 on, and active
  // again once the price recovers.
  const statusOf = (loan: Loan) =>
    loan.closed ?? (ltvOf(loan).gte(loan.config.levels[1]) ? MARGIN_CALL : ACTIVE)

  function add(
    person: Person,
    config: Config,
    collateral: Big,
    principal: Big,
    at: number,
    days: number,
  ): Loan {
    const times = { countedTo: at, at, dueAt: at + days * DAY }
    // Loans stay in the list when they end, so its length gives an unused id. The create route
    // works out the same number beforehand.
    const id = 70_301 + all.length
    const sums = { collateral, principal, lent: principal, interest: zero, interestPaid: zero }
    const loan: Loan = { id, person, config, ...sums, ...times, events: [] }
    all.push(loan)
    note(loan, 'CREATED', { collateralAmount: collateral, usdtAmount: principal, before: zero }, at)
    return loan
  }

  // Sets the loan's own sums to 0 after copying them into original. Callers that still need the
  // collateral must read it before this call.
  function close(loan: Loan, status: number): void {
    // Interest paid plus interest still owed, so a liquidated loan shows its whole cost as well.
    const interest = loan.interestPaid.plus(loan.interest)
    loan.original = { loan: loan.lent, collateral: loan.collateral, interest }
    loan.closed = status
    loan.collateral = loan.principal = loan.interest = zero
  }

  interface Noted {
    collateralAmount?: Big
    usdtAmount?: Big
    /** The loan-to-value ratio before the event. */
    before: Big
    [figure: string]: unknown
  }
  // Records an event with the ratio on both sides of it. The ratio afterwards is read from the
  // loan here, so call this after the change, with before taken ahead of it. Figures in Big become
  // texts with eight decimals, and other values pass as they are.
  function note(loan: Loan, eventType: string, { before, ...figures }: Noted, at = exchange.now()): void {
    const texts = Object.entries(figures).map(([name, value]) => [
      name,
      value instanceof Big ? value.toFixed(8) : value,
    ])
    loan.events.unshift({
      eventType,
      collateralCoin: loan.config.coin,
      priceAtEvent: String(prices.of(loan.config.coin)),
      ltvBefore: before.toFixed(),
      ltvAfter: ltvOf(loan).toNumber(),
      createdAt: localTime(at),
      ...Object.fromEntries(texts),
    })
  }

  // Builds the listed form of a loan, with figures partly as text and partly as numbers. The
  // original sums are undefined while a loan runs.
  function row(loan: Loan): Record<string, unknown> {
    const { id, config, collateral, principal, interest, original, at, dueAt } = loan
    return {
      id,
      // Running loans have a name for people beside their number.
      ...(loan.closed === undefined && { [id % 2 ? 'publicId' : 'public_id']: `CL${id}` }),
      collateralCoin: config.coin,
      collateralAmount: collateral.toFixed(8),
      loanAmount: principal.toFixed(),
      accruedInterest: interest.toNumber(),
      currentDebt: null,
      currentLtv: ltvOf(loan, principal).toFixed(4),
      marginCallLtv: String(config.levels[1]),
      liquidationLtv: config.levels[2],
      interestRateDaily: String(config.rate),
      status: statusOf(loan),
      originalLoanAmount: original && original.loan.toFixed(),
      originalCollateralAmount: original && original.collateral.toNumber(),
      originalAccruedInterest: original && original.interest.toFixed(),
      createdAt: localTime(at),
      dueDate: localTime(dueAt),
    }
  }

  exchange.get('/uc/loan/collateral/configs', { session: 'none' }, () =>
    configs.map(({ id, coin, levels, rate, days }) => ({
      id: String(id),
      coinName: coin,
      initialLtv: String(levels[0]),
      marginCallLtv: levels[1],
      liquidationLtv: String(levels[2]),
      interestRateDaily: rate,
      maxLoanTermDays: days,
    })),
  )

  exchange.get(
    '/uc/loan/collateral/orders',
    { session: 'needed', query: ['pageNo?', 'pageSize?'] },
    ({ person, query: { pageNo, pageSize = '20' } }) => {
      // The filter makes a new array, so sorting it leaves the shared list in its order.
      const mine = all.filter((loan) => loan.person === person).sort((one, other) => other.at - one.at)
      // Without a page number the answer is a bare array; with one it is an object with records
      // and total.
      if (pageNo === undefined) return mine.map(row)
      return { records: pageOf(mine, { pageNo, pageSize }).map(row), total: String(mine.length) }
    },
  )

  const loanOf = (person: Person, id: string | undefined): Loan => {
    // Matching the person too gives somebody else's loan id the same answer as an unknown one.
    const loan = all.find((one) => one.person === person && String(one.id) === id)
    if (!loan) throw refuse(404, 'There is no such loan')
    return loan
  }
  const running = (person: Person, id: string | undefined): Loan => {
    const loan = loanOf(person, id)
    if (loan.closed !== undefined) throw refuse(500, 'This loan is closed')
    return loan
  }

  exchange.get('/uc/loan/collateral/health/:id', { session: 'needed' }, ({ person, params }) => {
    const loan = loanOf(person, params.id)
    return { currentLtv: ltvOf(loan).toFixed(), totalDebt: debtOf(loan).toFixed(8) }
  })

  exchange.get(
    '/uc/loan/collateral/history',
    { session: 'needed', query: ['orderId', 'pageNo', 'pageSize'] },
    ({ person, query }) => ({ records: pageOf(loanOf(person, query.orderId).events, query) }),
  )

  // The largest loan at the starting level: 0.5 BTC at a price of 60,000 allows 0.5 * 60,000 * 0.7
  // = 21,000 USDT.
  const most = ({ coin, levels }: Config, amount: Big) => amount.times(prices.of(coin)).times(levels[0])
  const configOf = (coin: string | undefined): Config => {
    const config = configs.find((one) => one.coin === coin)
    if (!config) throw refuse(404, `${coin} cannot be pledged`)
    return config
  }

  exchange.post(
    '/uc/loan/collateral/calculate',
    { session: 'optional', form: ['coin', 'amount'] },
    ({ form }) => {
      const config = configOf(form.coin)
      return { maxBorrow: most(config, readSum(form.amount)).toFixed(), price: prices.of(config.coin) }
    },
  )

  exchange.post(
    '/uc/loan/collateral/create',
    { session: 'needed', form: ['collateralCoin', 'collateralAmount', 'loanAmount', 'termDays'] },
    ({ person, form }) => {
      const config = configOf(form.collateralCoin)
      const collateral = readSum(form.collateralAmount, 'collateralAmount')
      const amount = readSum(form.loanAmount, 'loanAmount')
      const days = Number(form.termDays)
      // A coin whose days are 0, such as DOGE, may be borrowed against for up to 365. A missing
      // term becomes NaN and fails the integer test.
      if (!Number.isInteger(days) || days < 1 || days > (config.days || 365))
        throw refuse(500, 'This term is not offered')
      // The market moves while somebody reads the quote.
      if (amount.gt(most(config, collateral).times(1.002)))
        throw refuse(500, 'The loan is too large for this collateral')
      // The id that add will give this loan, which holds as long as no other loan is added in
      // between.
      const reason = { number: 70_301 + all.length }
      const pledge = { kind: 'COLLATERAL_LOCKED', ...reason }
      // The pledge is taken first, so nothing is lent when the balance falls short.
      if (!move(person, 'spot', config.coin, collateral.times(-1), pledge))
        throw refuse(500, `Insufficient ${config.coin} balance`)
      move(person, 'spot', 'USDT', amount, { kind: 'LOAN_BORROW', ...reason })
      add(person, config, collateral, amount, exchange.now(), days)
    },
  )

  exchange.post(
    '/uc/loan/collateral/repay',
    { session: 'needed', form: ['orderId', 'amount', 'fullRepay'] },
    ({ person, form }) => {
      const loan = running(person, form.orderId)
      const amount = readSum(form.amount)
      // Taken before anything changes, for the event at the end.
      const before = ltvOf(loan)
      // Brings the interest up to now, so that it can be split from the principal. A refused
      // payment leaves the total debt the same.
      countInterest(loan)
      const debt = loan.principal.plus(loan.interest)
      // Offering more than the debt counts as paying in full, and no more than the debt is taken.
      const isFull = form.fullRepay === 'true' || amount.gte(debt)
      // The debt can have more than eight decimals; rounding up keeps the payment from falling
      // short of it.
      const paid = isFull ? debt.round(8, Big.roundUp) : amount
      const kind = isFull ? 'LOAN_REPAY_FULL' : 'LOAN_REPAY_PARTIAL'
      if (!move(person, 'spot', 'USDT', paid.times(-1), { kind, number: loan.id }))
        throw refuse(500, 'Insufficient USDT balance')

      // Interest is paid first.
      const interestPaid = paid.gt(loan.interest) ? loan.interest : paid
      // With 1000 lent and 3.5 interest, a payment of 100 pays 3.5 and then 96.5, leaving 903.5. A
      // full payment uses the principal itself, since the rounded sum could push it below 0.
      const principalPaid = isFull ? loan.principal : paid.minus(interestPaid)
      // Kept aside because close sets the loan's collateral to 0 before it is handed back.
      const { interest, collateral } = loan
      loan.interest = interest.minus(interestPaid)
      loan.interestPaid = loan.interestPaid.plus(interestPaid)
      loan.principal = loan.principal.minus(principalPaid)
      const split = {
        debtBefore: debt,
        interestPaid,
        principalPaid,
        debtAfter: isFull ? zero : debt.minus(paid),
      }
      if (isFull) {
        close(loan, REPAID)
        move(person, 'spot', loan.config.coin, collateral, { kind: 'COLLATERAL_RELEASED', number: loan.id })
      }
      // Negative, as the coins leave the loan.
      const given = isFull ? { collateralAmount: collateral.times(-1) } : {}
      note(loan, isFull ? 'REPAID' : 'PARTIAL_REPAY', { usdtAmount: paid, before, ...split, ...given })
    },
  )

  exchange.post(
    '/uc/loan/collateral/add-collateral',
    { session: 'needed', form: ['orderId', 'amount'] },
    ({ person, form }) => {
      const loan = running(person, form.orderId)
      const amount = readSum(form.amount)
      const { coin } = loan.config
      const before = ltvOf(loan)
      if (!move(person, 'spot', coin, amount.times(-1), { kind: 'COLLATERAL_LOCKED', number: loan.id }))
        throw refuse(500, `Insufficient ${coin} balance`)
      // The debt stays as it is, so twice the collateral halves the ratio.
      loan.collateral = loan.collateral.plus(amount)
      note(loan, 'ADD_COLLATERAL', { collateralAmount: amount, before })
    },
  )

  // What no longer covers its loan well enough is sold; the rest comes back.
  exchange.every(1000, () => {
    for (const loan of all) {
      const before = ltvOf(loan)
      // Closed loans have a ratio of 0 and are passed over. An open BTC loan is sold once it
      // reaches 0.88.
      if (loan.closed !== undefined || before.lt(loan.config.levels[2])) continue
      countInterest(loan)
      const { id, person, config, collateral } = loan
      const debt = loan.principal.plus(loan.interest)
      // With collateral worth 3000 and a debt of 2640, the ratio is 0.88 and 360 goes back. The
      // coins left the wallet when they were pledged, so only this rest moves.
      const rest = collateral.times(prices.of(config.coin)).minus(debt).round(8, Big.roundDown)
      // If the sale does not cover the debt nothing is paid out, and the loan is closed all the
      // same.
      if (rest.gt(0)) move(person, 'spot', 'USDT', rest, { kind: 'LOAN_LIQUIDATION', number: id })
      close(loan, LIQUIDATED)
      note(loan, 'LIQUIDATED', { collateralAmount: collateral.times(-1), usdtAmount: debt, before })
    }
  })

  // The demo account has borrowed for a year: most loans are over, one has come close to its limit.
  const ago = (days: number) => exchange.now() - days * DAY
  // The USDT sum that makes up the given share of the collateral's present worth.
  const worth = (config: Config, collateral: string, share: number) =>
    new Big(collateral).times(prices.of(config.coin)).times(share).round(2)
  const endings = [REPAID, REPAID, LIQUIDATED, REPAID, REJECTED]
  // Counts down so that the oldest loan gets the lowest id: place 30 began 380 days ago, place 1
  // began 32 days ago. The remainders pick among the first four coins and the five endings.
  for (let place = 30; place > 0; place--) {
    const config = configs[place % 4]!
    const at = ago(20 + place * 12)
    const loan = add(demo, config, new Big('0.5'), worth(config, '0.5', 0.4), at, 30)
    // Nine days of interest, matching the closing event dated nine days after the start.
    const interest = loan.principal.times(rateOf(loan)).times(9).round(8)
    const { principal, collateral } = loan
    loan.closed = endings[place % 5]!
    // Rejected loans keep their sums, and CREATED stays their single event.
    if (loan.closed === REJECTED) continue
    loan.original = { loan: principal, collateral, interest }
    const isRepaid = loan.closed === REPAID
    const owed = principal.plus(interest)
    // How a payment was split is kept for the newer ones only.
    const split = place < 20 && {
      debtBefore: owed,
      interestPaid: interest,
      principalPaid: principal,
      debtAfter: zero,
    }
    const before = new Big(isRepaid ? '0.41' : config.levels[2])
    loan.collateral = loan.principal = zero
    note(
      loan,
      isRepaid ? 'REPAID' : 'LIQUIDATED',
      { collateralAmount: collateral.times(-1), usdtAmount: owed, before, ...(isRepaid && split) },
      at + 9 * DAY,
    )
  }
  // Well under the ETH margin level of 0.75, so this one is simply active.
  add(demo, configs[1], new Big('1.2'), worth(configs[1], '1.2', 0.45), ago(12), 90)
  // At 0.81 plus three days of interest it lies between 0.78 and 0.88: a margin call, but not yet
  // sold.
  add(demo, configs[0], new Big('0.05'), worth(configs[0], '0.05', 0.81), ago(3), 30)
}
