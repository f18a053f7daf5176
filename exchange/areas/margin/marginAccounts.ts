import Big from 'big.js'
import { balanceOf, freeze, move, type Person } from '../../people.ts'
import type { Prices } from '../../prices.ts'
import { refuse } from '../../refusal.ts'

export interface MarginPair {
  symbol: string
  base: string
  quote: string
  maxLeverage: number
  enabled: boolean
}
const listed = `BTC/USDT 10, ETH/USDT 10, SOL/USDT 5, BNB/USDT 5, XRP/USDT 3, DOGE/USDT 3, PEPE/USDT 2, BTC/USDC 5, ETH/USDC 5,
LTC/USDT 0`

export const marginPairs: MarginPair[] = listed.split(',').map((entry) => {
  const [symbol = '', leverage] = entry.trim().split(' ')
  const [base = '', quote = ''] = symbol.split('/')
  return { symbol, base, quote, maxLeverage: Number(leverage) || 5, enabled: leverage !== '0' }
})
/** Finds a pair by its name, BTC/USDT or BTCUSDT. */
export function marginPair(name: string | undefined): MarginPair {
  const found = marginPairs.find(({ symbol }) => symbol.replace('/', '') === name?.replace('/', ''))
  if (!found?.enabled) throw refuse(500, `${name} has no margin trading`)
  return found
}

/** Assets divided by debt: below the first the app warns, below the second the account is liquidated. */
export const MARGIN_CALL = 1.3
export const LIQUIDATION = 1.1
/** Loans are offered down to the first ratio and given down to the second: the market moves in between. */
const [OFFERED_TO, LENT_TO] = [1.25, 1.24]
const HOUR = 3_600_000

/** What an account knows of one coin. */
export interface Holding {
  /** `free` and `frozen` count for isolated accounts only: the cross account has the rest of the margin wallet. */
  free: Big
  frozen: Big
  /** What the position was opened at, in USDT; 0 without one. */
  entry: Big
  takeProfit: Big
  stopLoss: Big
}
export interface MarginAccount {
  person: Person
  /** Missing in the cross account. */
  pair?: MarginPair
  coins: Map<string, Holding>
}
export interface MarginLoan {
  id: number
  account: MarginAccount
  coin: string
  borrowed: Big
  principal: Big
  interest: Big
  status: 'active' | 'repaid' | 'liquidated'
  at: number
  endedAt?: number
  /** Up to when interest was charged: for whole hours, and for the first one at once. */
  chargedUntil: number
}
export interface MarginRepayment {
  loan: MarginLoan
  principal: Big
  interest: Big
  full: boolean
  at: number
}

const zero = new Big(0)
const smaller = (one: Big, other: Big) => (one.lt(other) ? one : other)
export const hourlyRate = (coin: string): Big =>
  new Big(coin === 'USDT' || coin === 'USDC' ? 0.00001 : 0.0000054)

/** The money behind margin trading: one account for all pairs, isolated ones beside it, and what they owe. */
export function openMarginAccounts(exchange: { prices: Prices; now(): number }) {
  const { prices } = exchange
  const accounts: MarginAccount[] = []
  const loans: MarginLoan[] = []
  const repayments: MarginRepayment[] = []

  function accountOf(person: Person, pair?: MarginPair): MarginAccount {
    let account = accounts.find((one) => one.person === person && one.pair === pair)
    if (!account) accounts.push((account = { person, ...(pair && { pair }), coins: new Map() }))
    return account
  }
  function holding({ coins }: MarginAccount, coin: string): Holding {
    const held = coins.get(coin) ?? {
      free: zero,
      frozen: zero,
      entry: zero,
      takeProfit: zero,
      stopLoss: zero,
    }
    coins.set(coin, held)
    return held
  }
  function held(account: MarginAccount, coin: string): { free: Big; frozen: Big } {
    const { free, frozen } = holding(account, coin)
    if (account.pair) return { free, frozen }
    const wallet = balanceOf(account.person, 'margin', coin)
    const isolated = accounts.filter(({ person, pair }) => person === account.person && pair)
    const rest = (sum: Big, of: 'free' | 'frozen') =>
      isolated.reduce((left, one) => left.minus(one.coins.get(coin)?.[of] ?? 0), sum)
    return { free: rest(wallet.available, 'free'), frozen: rest(wallet.frozen, 'frozen') }
  }

  /** Adds to what is free; a negative amount takes away, and is refused when there is too little. */
  function pay(account: MarginAccount, coin: string, amount: Big, kind: string, number: number): void {
    if (held(account, coin).free.plus(amount).lt(0))
      throw refuse(500, `Insufficient ${coin} in your margin account`)
    if (amount.eq(0)) return
    move(account.person, 'margin', coin, amount, { kind, number })
    if (account.pair) holding(account, coin).free = holding(account, coin).free.plus(amount)
  }
  /** Puts money aside for an order; a negative amount gives it back. */
  function lock(account: MarginAccount, coin: string, amount: Big): void {
    if (held(account, coin).free.lt(amount)) throw refuse(500, `Insufficient ${coin} in your margin account`)
    freeze(account.person, 'margin', coin, amount)
    if (!account.pair) return
    const own = holding(account, coin)
    own.free = own.free.minus(amount)
    own.frozen = own.frozen.plus(amount)
  }

  const owedBy = (account: MarginAccount, coin?: string) =>
    loans.filter(
      (loan) =>
        loan.account === account && loan.status === 'active' && (coin === undefined || loan.coin === coin),
    )
  const debtOf = ({ principal, interest }: MarginLoan) => principal.plus(interest)
  /** Every coin that an account holds or has held. */
  const coinsOf = (account: MarginAccount) =>
    new Set([...(account.pair ? [] : account.person.balances.margin.keys()), ...account.coins.keys()])

  /** Equity and debt in USDT, and the ratio of the two. */
  function sums(account: MarginAccount) {
    const worth = (coin: string, amount: Big) => amount.times(prices.of(coin))
    const equity = [...coinsOf(account)].reduce((sum, coin) => {
      const { free, frozen } = held(account, coin)
      return sum.plus(worth(coin, free.plus(frozen)))
    }, zero)
    const debt = owedBy(account).reduce((sum, loan) => sum.plus(worth(loan.coin, debtOf(loan))), zero)
    return {
      equity,
      debt,
      net: equity.minus(debt),
      ratio: debt.gt(0) ? equity.div(debt).toNumber() : undefined,
    }
  }

  function borrowable(account: MarginAccount, coin: string, ratio = OFFERED_TO): Big {
    const { net, debt } = sums(account)
    const most = net.div(ratio - 1).minus(debt)
    const price = prices.of(coin)
    return most.gt(0) && price > 0 ? most.div(price).round(8, Big.roundDown) : zero
  }
  function borrow(account: MarginAccount, coin: string, amount: Big): MarginLoan {
    if (amount.gt(borrowable(account, coin, LENT_TO))) throw refuse(500, `You can't borrow that much ${coin}`)
    const now = exchange.now()
    const loan: MarginLoan = {
      id: 41_001 + loans.length,
      account,
      coin,
      borrowed: amount,
      principal: amount,
      interest: zero,
      status: 'active',
      at: now,
      chargedUntil: now,
    }
    loans.push(loan)
    charge(loan)
    pay(account, coin, amount, 'MARGIN_BORROW', loan.id)
    return loan
  }
  function charge(loan: MarginLoan): void {
    for (; loan.chargedUntil <= exchange.now(); loan.chargedUntil += HOUR)
      loan.interest = loan.interest.plus(loan.principal.times(hourlyRate(loan.coin)).round(10, Big.roundUp))
  }
  /** Pays back the principal before the interest: without principal the position is gone, whatever interest is left. */
  function repay(loan: MarginLoan, amount: Big): void {
    const paid = smaller(amount, debtOf(loan))
    pay(loan.account, loan.coin, paid.times(-1), 'MARGIN_REPAY', loan.id)
    const principal = smaller(paid, loan.principal)
    const interest = paid.minus(principal)
    loan.principal = loan.principal.minus(principal)
    loan.interest = loan.interest.minus(interest)
    const full = debtOf(loan).lt(1e-8)
    repayments.push({ loan, principal, interest, full, at: exchange.now() })
    if (full) end(loan, 'repaid')
  }
  function end(loan: MarginLoan, status: 'repaid' | 'liquidated'): void {
    Object.assign(loan, { status, endedAt: exchange.now() })
  }

  return {
    accounts,
    loans,
    repayments,
    accountOf,
    holding,
    held,
    coinsOf,
    pay,
    lock,
    owedBy,
    debtOf,
    sums,
    borrowable,
    borrow,
    repay,
    end,
    chargeInterest: () => loans.filter(({ status }) => status === 'active').forEach(charge),
  }
}
