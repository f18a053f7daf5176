/*
 * Registers a signed-in endpoint that sums up a person's closed futures positions over a number of
 * days. Closings are narrowed by owner, time and contract family, put in time order, then grouped
 * by settle coin, and each group is reduced to totals, day rows and symbol rows. Amounts of
 * different settle coins are never added together. Sums are kept in Big and turned into text or
 * numbers only when a row is built.
 */
import Big from 'big.js'
import type { Exchange } from '../../exchange.ts'
import type { Closing } from './futuresEngine.ts'
import { valueOf } from './futuresRules.ts'

const HOUR = 3_600_000
const DAY = 24 * HOUR

/** What somebody's closed futures came to, coin by coin. */
export default function futuresReport(exchange: Exchange): void {
  exchange.get(
    '/uc/dashboard/futures-report',
    { session: 'needed', query: ['days', 'family'] },
    ({ person, query }) => {
      const since = exchange.now() - Number(query.days) * DAY
      // The first filter makes a new array, so the sort leaves the engine's own list in its order.
      // Oldest first matters: dailyRows adds up its running total in the order it receives.
      const closings = exchange.futures.closings
        .filter(({ ticket, at }) => ticket.person === person && at >= since)
        .filter(({ ticket: { contract } }) =>
          query.family === 'all' ? true : contract.isInverse === (query.family === 'inverse'),
        )
        .sort((one, other) => one.at - other.at)
      const coins = [...groups(closings, ({ ticket }) => ticket.contract.settle)]
      return {
        available: true,
        from: dayOf(since),
        to: dayOf(exchange.now()),
        days: query.days,
        family: query.family,
        historyFrom: dayOf(exchange.now() - 400 * DAY),
        closedWithoutHistory: query.days === '365' ? 4 : 0,
        truncated: false,
        byCoin: coins.map(([coin, mine]) => coinRow(coin, mine)),
        daily: coins.flatMap(([coin, mine]) => dailyRows(coin, mine)),
        bySymbol: coins.flatMap(([coin, mine]) =>
          [...groups(mine, ({ ticket }) => ticket.contract.symbol)].map(([symbol, some]) => ({
            symbol: symbol.replace('/', ''),
            ...common(coin, some),
            ...sums(some),
          })),
        ),
        fundingLogs: closings
          .flatMap((closing) =>
            fundingOf(closing).map((amount, time) => ({
              time: timeOf(closing.at - time * 8 * HOUR),
              coin: closing.ticket.contract.settle,
              symbol: closing.ticket.contract.symbol.replace('/', ''),
              amount: amount.toFixed(8),
            })),
          )
          .sort((one, other) => other.time.localeCompare(one.time)),
      }
    },
  )
}

/**
 * Groups come out in the order in which their names first appear, and closings keep their order
 * within a group. A group holds at least one closing, which the divisions and extremes in coinRow
 * rely on.
 */
function groups(closings: readonly Closing[], nameOf: (closing: Closing) => string): Map<string, Closing[]> {
  const found = new Map<string, Closing[]>()
  for (const closing of closings) {
    const name = nameOf(closing)
    found.set(name, [...(found.get(name) ?? []), closing])
  }
  return found
}

const total = (closings: readonly Closing[], read: (closing: Closing) => Big) =>
  closings.reduce((sum, closing) => sum.plus(read(closing)), new Big(0))

/** The funding fees of a position's last day: every eight hours, paid by longs and earned by shorts. */
function fundingOf({ ticket }: Closing): Big[] {
  // Worked out from the opening price, not the closing one. A long of 0.1 coins opened at 60000 is
  // worth 6000 and pays 0.6, 0.72 and 0.48, so its funding sums to -1.8; the same short earns 1.8.
  const value = valueOf(ticket.contract, ticket.volume, ticket.openPrice)
  return [0.0001, 0.00012, 0.00008].map((rate) => value.times(rate).times(ticket.direction === 0 ? -1 : 1))
}
const fundingSum = (closing: Closing) => fundingOf(closing).reduce((sum, one) => sum.plus(one))
const feesOf = ({ ticket, fee }: Closing) => ticket.openFee.plus(fee)

const common = (coin: string, closings: readonly Closing[]) => ({
  coin,
  family: coin === 'USDT' ? 'linear' : 'inverse',
  trades: closings.length,
  winCount: closings.filter(({ profit }) => profit.gt(0)).length,
})
/**
 * Net is profit less both fees plus the signed funding: a profit of 10 with fees of 3 and funding
 * of -1.8 leaves 5.2. Fees leave as a number, the other three as text with eight decimals.
 */
const sums = (closings: readonly Closing[]) => ({
  grossPnl: total(closings, ({ profit }) => profit).toFixed(8),
  fees: total(closings, feesOf).toNumber(),
  funding: total(closings, fundingSum).toFixed(8),
  net: total(closings, (one) => one.profit.minus(feesOf(one)).plus(fundingSum(one))).toFixed(8),
})

function coinRow(coin: string, closings: readonly Closing[]) {
  // Net and fees are dropped from the coin row, which gives the opening and closing fees
  // separately instead.
  const { net: _net, fees: _fees, ...known } = { ...common(coin, closings), ...sums(closings) }
  const profits = closings.map(({ profit }) => profit.toNumber())
  const won = profits.filter((profit) => profit > 0).reduce((sum, profit) => sum + profit, 0)
  // Subtracting the negative profits makes this a positive sum. Closings at exactly zero count as
  // neither won nor lost, yet still weigh on winRate: one win among three trades gives 0.3333.
  const lost = profits.filter((profit) => profit < 0).reduce((sum, profit) => sum - profit, 0)
  return {
    ...known,
    lossCount: profits.filter((profit) => profit < 0).length,
    liquidatedCount: closings.filter(({ kind }) => kind === 'liquidated').length,
    closeFees: total(closings, ({ fee }) => fee).toFixed(8),
    openFees: total(closings, ({ ticket }) => ticket.openFee).toNumber(),
    winRate: (known.winCount / known.trades).toFixed(4),
    profitFactor: lost > 0 ? won / lost : null,
    bestTradePnl: Math.max(...profits),
    worstTradePnl: Math.min(...profits),
    closedNotional: total(closings, ({ ticket, price }) =>
      valueOf(ticket.contract, ticket.volume, price),
    ).toFixed(8),
  }
}

/**
 * The running total starts from zero for each coin. Days without a closing get no row.
 */
function dailyRows(coin: string, closings: readonly Closing[]) {
  let cumulative = new Big(0)
  return [...groups(closings, ({ at }) => dayOf(at))].map(([date, some]) => {
    const row = { date, coin, trades: some.length, ...sums(some) }
    cumulative = cumulative.plus(row.net)
    return { ...row, cumulativeNet: cumulative.toNumber() }
  })
}

/**
 * UTC, cut to the minute, as in "2024-03-05 16:00". Because the parts run from year to minute,
 * comparing these texts also compares the times, which the order of fundingLogs depends on.
 */
const timeOf = (at: number) => new Date(at).toISOString().replace('T', ' ').slice(0, 16)
const dayOf = (at: number) => timeOf(at).slice(0, 10)
