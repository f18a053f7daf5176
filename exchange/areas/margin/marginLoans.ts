/*
 * Serves the routes for borrowing, repaying, rates and loan histories. Requests name an account
 * through `readAccount` or a loan by its id; the handlers check ownership and limits, then leave
 * the money to `exchange.margin`. Lists are filtered to the person of the session and turned into
 * rows by `loanRow` or `repaymentRow`, whose field types vary from row to row.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { readSum } from '../../sums.ts'
import { hourlyRate, marginPair, type MarginLoan, type MarginRepayment } from './marginAccounts.ts'
import { accountsOf, readAccount } from './marginOverview.ts'

const HOURS_A_YEAR = 24 * 365

/** Borrowing into margin accounts, and paying back. */
export default function marginLoans(exchange: Exchange): void {
  const { margin } = exchange

  // Lists active loans only; the history below has repaid and liquidated ones as well.
  exchange.get('/uc/margin/loans', { session: 'needed', query: ['walletType'] }, ({ person, query }) =>
    accountsOf(exchange, person, query.walletType)
      .flatMap((account) => margin.owedBy(account))
      .map(loanRow),
  )
  exchange.get(
    '/uc/margin/loan-history',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person, query }) => {
      // Loans are appended as they are made, so reversing puts the newest first. This has to
      // happen before the page is cut.
      const own = margin.loans.filter(({ account }) => account.person === person).toReversed()
      return { records: pageOf(own, query).map(loanRow) }
    },
  )
  exchange.get(
    '/uc/margin/repay-history',
    { session: 'needed', query: ['loanId?', 'pageNo', 'pageSize'] },
    ({ person, query }) => {
      // The total counts the rows after both filters but before paging. Loan ids are compared as
      // text because the query carries text.
      const rows = margin.repayments
        .filter(({ loan }) => loan.account.person === person)
        .filter(({ loan }) => query.loanId === undefined || String(loan.id) === query.loanId)
        .toReversed()
      return { records: pageOf(rows, query).map(repaymentRow), total: rows.length }
    },
  )

  // Offers less than `borrow` would grant, so a small price move does not spoil the offer. With
  // 100 net and no debt this gives 400 dollars' worth, while borrowing allows about 416.
  exchange.get(
    '/uc/margin/max-borrow',
    { session: 'needed', query: ['coin', 'walletType', 'pairSymbol'] },
    ({ person, query }) => ({
      maxBorrow: margin.borrowable(readAccount(exchange, person, query), query.coin!).toFixed(),
    }),
  )
  exchange.get(
    '/uc/margin/interest-rate',
    { session: 'needed', query: ['coin', 'pairSymbol'] },
    ({ query }) => {
      // The slash is required here, although `marginPair` would take the name without it. That
      // call serves only to refuse unknown or disabled pairs.
      if (!query.pairSymbol!.includes('/')) throw refuse(400, `pairSymbol "${query.pairSymbol}" is no pair`)
      marginPair(query.pairSymbol)
      // Plain multiples without compounding, as interest is charged on the principal alone. For
      // USDT 0.00001 an hour makes 0.00024 a day and 0.0876 a year.
      const rate = hourlyRate(query.coin!)
      return {
        hourlyRate: rate.toFixed(),
        dailyRate: rate.times(24).toNumber(),
        annualRate: rate.times(HOURS_A_YEAR).toFixed(),
      }
    },
  )

  exchange.post(
    '/uc/margin/borrow',
    { session: 'needed', form: ['coin', 'amount', 'walletType', 'pairSymbol'] },
    ({ person, form }) => {
      const account = readAccount(exchange, person, form)
      // The pair is needed for the cross account too: it decides which two coins may be borrowed.
      const { base, quote } = marginPair(form.pairSymbol)
      if (form.coin !== base && form.coin !== quote)
        throw refuse(500, `${form.coin} is not lent for this pair`)
      // The first hour is charged at once, so a new loan of 1000 USDT already owes 1000.01.
      return { loanId: margin.borrow(account, form.coin, readSum(form.amount)).id }
    },
  )
  exchange.post('/uc/margin/repay', { session: 'needed', form: ['loanId', 'amount'] }, ({ person, form }) => {
    const loan = margin.loans.find(({ id }) => String(id) === form.loanId)
    // An unknown id, another person's loan and an ended loan all get the same answer.
    if (loan?.account.person !== person || loan.status !== 'active')
      throw refuse(500, 'This loan is not open')
    const amount = readSum(form.amount)
    // Debts can have ten decimals, so an amount rounded up to eight may slightly exceed them. Such
    // an excess passes, and `repay` takes no more than the debt.
    if (amount.minus(margin.debtOf(loan)).gt(1e-8)) throw refuse(500, 'That is more than you owe')
    margin.repay(loan, amount)
  })
  exchange.post(
    '/uc/margin/repay-all',
    { session: 'needed', form: ['coin', 'walletType', 'pairSymbol'] },
    ({ person, form }) => {
      const loans = margin.owedBy(readAccount(exchange, person, form), form.coin)
      if (loans.length === 0) throw refuse(500, 'There is nothing to repay')
      // `owedBy` returned a new list, so loans that end during the loop do not disturb it.
      loans.forEach((loan) => margin.repay(loan, margin.debtOf(loan)))
    },
  )
}

/**
 * Gives null instead of undefined, which JSON would leave out along with its field.
 */
const time = (at: number | undefined) => (at === undefined ? null : new Date(at).toISOString())

/**
 * Interest is text for odd ids and a number for even ones: 41001 gets text, 41002 a number.
 * `repaidAt` is also filled for liquidated loans, since `end` stamps both.
 */
const loanRow = ({ id, account, coin, principal, borrowed, interest, status, at, endedAt }: MarginLoan) => ({
  id,
  coin,
  principal: principal.toFixed(),
  originalPrincipal: borrowed.toFixed(),
  interestAccrued: id % 2 ? interest.toFixed() : interest.toNumber(),
  interestRateHourly: hourlyRate(coin).toFixed(),
  pairSymbol: account.pair ? account.pair.base + account.pair.quote : null,
  walletType: account.pair ? 'isolated' : 'cross',
  status: status.toUpperCase(),
  borrowedAt: time(at),
  repaidAt: time(endedAt),
})

/** Rows were written by two services: every other one names and types its fields differently. */
function repaymentRow({ loan, principal, interest, full, at }: MarginRepayment, place: number) {
  const { id, coin, account } = loan
  // What this one repayment paid, not the total for the loan.
  const amount = principal.plus(interest)
  const pair = account.pair ? account.pair.base + account.pair.quote : null
  // The place is counted within the page, so the first row of each page has the camel-case form,
  // and the same repayment may change form with the page size.
  return place % 2
    ? {
        loan_id: String(id),
        coin_name: coin.toLowerCase(),
        pair_symbol: pair,
        wallet_type: account.pair ? 'isolated' : 'cross',
        repay_amount: amount.toFixed(),
        principal_paid: principal.toFixed(),
        interest_paid: interest.toFixed(),
        full_repay: full ? 'TRUE' : 'FALSE',
        created_at: time(at),
      }
    : {
        loanId: id,
        coin,
        pairSymbol: pair,
        walletType: account.pair ? 'isolated' : 'cross',
        repayAmount: amount.toNumber(),
        principalPaid: principal.toFixed(),
        interestPaid: interest.toNumber(),
        fullRepay: full ? 1 : 0,
        createdAt: time(at),
      }
}
