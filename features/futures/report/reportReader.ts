/*
 * Turns the exchange's loosely typed answer into a FuturesReport whose numbers, lists and texts
 * can be used without further checks. normalizeFuturesReport reads the outer fields and hands each
 * list to a row reader, and all of them go through the same field helpers, so defaults are alike
 * everywhere. Damaged values are replaced and do not throw, and rows are kept even when empty. The
 * file also builds the request URL and writes amounts for display.
 */
import { isRecord, readText } from '#/core/answers/readAnswer'
import { reader, toNumber } from '#/core/answers/rowReader'
import { fmtPrice } from '#/core/format/numbers'

/** With fewer trades, a single lucky one would decide the profit factor. */
export const MIN_TRADES_FOR_PROFIT_FACTOR = 10
/** The contract that funding is booked under when the exchange kept no other. */
export const UNATTRIBUTED_FUNDING_SYMBOL = 'FUNDING'

/**
 * The type below is derived from this list, so the two cannot drift apart.
 */
export const REPORT_DAYS = [7, 30, 90, 365] as const
export type ReportDays = (typeof REPORT_DAYS)[number]
export type ReportFamily = 'all' | 'linear' | 'inverse'

/**
 * Fees are positive costs that get subtracted, while funding carries its own sign and gets added.
 */
export interface ReportCoinSummary {
  coin: string
  family: 'linear' | 'inverse'
  trades: number
  winCount: number
  lossCount: number
  liquidatedCount: number
  grossPnl: number
  closeFees: number
  openFees: number
  funding: number
  bestTradePnl: number
  worstTradePnl: number
  closedNotional: number
  netOfFees: number
  net: number
  /** In percent. */
  winRate: number
  /**
   * Undefined when there are too few trades or no factor was sent.
   */
  profitFactor: number | undefined
}
export interface ReportDailyPoint {
  date: string
  coin: string
  trades: number
  grossPnl: number
  fees: number
  funding: number
  net: number
  cumulativeNet: number
}
export interface ReportSymbolRow {
  symbol: string
  coin: string
  family: 'linear' | 'inverse'
  trades: number
  winCount: number
  grossPnl: number
  fees: number
  funding: number
  net: number
}
export interface ReportFundingLog {
  time: string
  coin: string
  symbol: string
  amount: number
  ref: string
}
export interface FuturesReport {
  available: boolean
  from: string | undefined
  to: string | undefined
  days: number
  family: ReportFamily
  /** Where the recorded history begins. */
  historyFrom: string | undefined
  /** Closes from before the recorded history, which are in none of the sums. */
  closedWithoutHistory: number
  /** The exchange stopped at its row cap. */
  truncated: boolean
  byCoin: ReportCoinSummary[]
  daily: ReportDailyPoint[]
  bySymbol: ReportSymbolRow[]
  fundingLogs: ReportFundingLog[]
}

/**
 * Accepts anything and still asks for a valid report: only the exact numbers in REPORT_DAYS pass,
 * anything else becomes 30.
 */
export function buildFuturesReportUrl(days: unknown, family: unknown): string {
  const window = REPORT_DAYS.find((one) => one === days) ?? 30
  return `/uc/dashboard/futures-report?days=${window}&family=${readFamily(family)}`
}

/**
 * Used for the request and for the answer, so both fall back to all.
 */
const readFamily = (family: unknown): ReportFamily =>
  family === 'linear' || family === 'inverse' ? family : 'all'

/**
 * Wraps the shared reader with the defaults of this report. The spread comes first so that the
 * helpers below replace reader methods of the same name, such as text and coin.
 */
function fields(raw: unknown) {
  const read = reader(raw)
  return {
    ...read,
    /** An empty text gives way to the next field. */
    text: (names: string[], otherwise = '') =>
      names.map((name) => read.text([name])).find((text) => text !== '') ?? otherwise,
    amount: (name: string) => read.number([name]),
    // Cuts fractions and lifts negatives: 3.9 becomes 3 and -2 becomes 0.
    count: (name: string) => Math.max(0, Math.trunc(read.number([name]))),
    coin: () => read.coin('coin') || 'USDT',
    family: () => (read.value('family') === 'inverse' ? ('inverse' as const) : ('linear' as const)),
    textOrNone: (name: string) => readText(read.value(name)) || undefined,
    list: <Row>(name: string, readRow: (row: unknown) => Row): Row[] => {
      // Anything but an array counts as an empty list, so callers can map and filter at once.
      const rows = read.value(name)
      return Array.isArray(rows) ? rows.map(readRow) : []
    },
  }
}

export function normalizeFuturesReport(data: unknown): FuturesReport {
  const found = isRecord(data) ? fields(data) : undefined
  // Only an explicit false makes a record unavailable; one without the field counts as available.
  const available = found !== undefined && found.value('available') !== false
  // An unavailable report is read from an empty record, so nothing that came with it gets through.
  const { value, count, textOrNone, list } = available ? found : fields({})
  // Missing or zero days become 30, a fraction is cut, and what is then unreadable or below 1
  // becomes 1.
  return {
    available,
    from: textOrNone('from'),
    to: textOrNone('to'),
    days: Math.max(1, Math.trunc(toNumber(value('days') || 30)) || 1),
    family: readFamily(value('family')),
    historyFrom: textOrNone('historyFrom'),
    closedWithoutHistory: count('closedWithoutHistory'),
    truncated: Boolean(value('truncated')),
    byCoin: list('byCoin', normalizeCoinSummary),
    daily: list('daily', readDailyPoint),
    bySymbol: list('bySymbol', readSymbolRow),
    fundingLogs: list('fundingLogs', readFundingLog),
  }
}

function normalizeCoinSummary(raw: unknown): ReportCoinSummary {
  const { value, numberOrNone, amount, count, coin, family } = fields(raw)
  const [trades, winCount] = [count('trades'), count('winCount')]
  const [grossPnl, closeFees, openFees] = [amount('grossPnl'), amount('closeFees'), amount('openFees')]
  const funding = amount('funding')
  // Only a missing sum is worked out; a 0 that was sent stays. The net below builds on this value,
  // so a sent sum after fees also shapes a net that was left out.
  const netOfFees = numberOrNone('netOfFees') ?? grossPnl - closeFees - openFees
  return {
    coin: coin(),
    family: family(),
    trades,
    winCount,
    lossCount: count('lossCount'),
    liquidatedCount: count('liquidatedCount'),
    grossPnl,
    closeFees,
    openFees,
    funding,
    bestTradePnl: amount('bestTradePnl'),
    worstTradePnl: amount('worstTradePnl'),
    closedNotional: amount('closedNotional'),
    netOfFees,
    net: numberOrNone('net') ?? netOfFees + funding,
    winRate: normalizeWinRatePercent(value('winRate'), winCount, trades),
    profitFactor: trades >= MIN_TRADES_FOR_PROFIT_FACTOR ? numberOrNone('profitFactor') : undefined,
  }
}

function readDailyPoint(raw: unknown): ReportDailyPoint {
  const { text, amount, count, coin } = fields(raw)
  // Unlike in the coin summary, net and the running sum are taken as sent and not worked out from
  // the other fields.
  return {
    date: text(['date']),
    coin: coin(),
    trades: count('trades'),
    grossPnl: amount('grossPnl'),
    fees: amount('fees'),
    funding: amount('funding'),
    net: amount('net'),
    cumulativeNet: amount('cumulativeNet'),
  }
}

function readSymbolRow(raw: unknown): ReportSymbolRow {
  const { text, amount, count, coin, family } = fields(raw)
  // An empty symbol gives way to pairSymbol, then to two dashes. Upper case matters for the later
  // comparison with UNATTRIBUTED_FUNDING_SYMBOL.
  return {
    symbol: text(['symbol', 'pairSymbol'], '--').toUpperCase(),
    coin: coin(),
    family: family(),
    trades: count('trades'),
    winCount: count('winCount'),
    grossPnl: amount('grossPnl'),
    fees: amount('fees'),
    funding: amount('funding'),
    net: amount('net'),
  }
}

function readFundingLog(raw: unknown): ReportFundingLog {
  const { text, amount, coin } = fields(raw)
  // Time and reference each have a second field name, used when the first is empty.
  return {
    time: text(['time', 'createTime']),
    coin: coin(),
    symbol: text(['symbol']),
    amount: amount('amount'),
    ref: text(['ref', 'remark']),
  }
}

/** The exchange sends the rate now as a fraction, now as a percentage; the counts tell which it is. */
export function normalizeWinRatePercent(rate: unknown, wins: number, trades: number): number {
  const share = trades > 0 ? wins / trades : 0
  // A missing rate is marked as NaN, so that the next line takes the share from the counts.
  const given = rate === undefined || rate === null ? NaN : toNumber(rate)
  if (!Number.isFinite(given)) return share * 100
  // The margin allows for a fraction rounded to two places: 0.33 for 1 win in 3 is 0.0033 off and
  // becomes 33. With 7 wins in 10, 0.5 is 0.2 off and stays 0.5 percent. Without trades there is
  // nothing to compare with, so the rate is kept as sent.
  const isFraction = trades > 0 && given >= 0 && given <= 1 && Math.abs(given - share) < 0.005
  return isFraction ? given * 100 : given
}

/**
 * These coins are written with two decimals, all others with eight.
 */
const stablecoins = new Set(['USDT', 'USDC', 'BUSD', 'DAI', 'TUSD', 'FDUSD'])

export function formatReportAmount(value: unknown, coin = 'USDT', signed = false): string {
  // Numbers in text form count as 0 too, so values have to be read before they get here.
  const amount = typeof value === 'number' && Number.isFinite(value) ? value : 0
  const name = (coin || 'USDT').toUpperCase()
  // The sign is set apart from the absolute value; zero gets none, even when a plus is asked for.
  const sign = amount < 0 ? '-' : signed && amount > 0 ? '+' : ''
  return `${sign}${fmtPrice(Math.abs(amount), stablecoins.has(name) ? 2 : 8)} ${name}`
}
