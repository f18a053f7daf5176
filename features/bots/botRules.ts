import Big from 'big.js'
import { asRecord, entryOf, exactNumber, parseJson } from '#/core/answers/readAnswer'
import { asSent, plain, positive } from '#/core/format/amount'
import { inLatin } from '#/core/format/text'
import type { BotAnalytics, BotInstance, BotStrategy } from './botRecords'

/** The types of bots, in the order in which they are offered. */
export const BOT_TYPES = ['RECURRING_BUY', 'SPOT_GRID', 'DCA', 'TWAP', 'SIGNAL', 'FUTURES_GRID'] as const
export type BotType = (typeof BOT_TYPES)[number]
export const BACKTESTABLE_TYPES = ['RECURRING_BUY', 'SPOT_GRID', 'DCA'] as const
export type BacktestableType = (typeof BACKTESTABLE_TYPES)[number]

export const TYPE_LABELS: Readonly<Record<string, string>> = {
  RECURRING_BUY: 'Recurring Buy',
  SPOT_GRID: 'Spot Grid',
  DCA: 'DCA',
  TWAP: 'TWAP',
  SIGNAL: 'Signal',
  FUTURES_GRID: 'Futures Grid',
}
export const STATE_LABELS: Readonly<Record<string, string>> = {
  DRAFT: 'Draft',
  VALIDATING: 'Validating',
  FUNDS_RESERVED: 'Funds reserved',
  RUNNING: 'Running',
  PAUSED: 'Paused',
  STOPPING: 'Stopping',
  STOPPED: 'Stopped',
  COMPLETED: 'Completed',
  ERROR: 'Error',
  DRAWDOWN_HALTED: 'Drawdown halted',
  ARCHIVED: 'Archived',
}
/** A type or state that this version of the app doesn't know yet keeps the exchange's own name. */
export const typeLabel = (type: string | null | undefined): string =>
  type ? (entryOf(TYPE_LABELS, type) ?? type) : '--'
export const stateLabel = (state: string): string => entryOf(STATE_LABELS, state) ?? state

export const STARTABLE_STATES: ReadonlySet<string> = new Set(['DRAFT', 'PAUSED'])
export const STOPPABLE_STATES: ReadonlySet<string> = new Set([
  'FUNDS_RESERVED',
  'RUNNING',
  'PAUSED',
  'DRAWDOWN_HALTED',
  'ERROR',
  'STOPPING',
])
export const RESTARTABLE_STATES: ReadonlySet<string> = new Set(['STOPPED', 'COMPLETED'])
export const ARCHIVABLE_STATES: ReadonlySet<string> = new Set(['DRAFT', 'STOPPED', 'COMPLETED'])
const TERMINAL_STATES: ReadonlySet<string> = new Set(['STOPPED', 'COMPLETED', 'ARCHIVED'])

type State = string | null | undefined
const isOneOf = (states: ReadonlySet<string>, state: State) => states.has(state ?? '')
export const canStartBot = (state: State): boolean => isOneOf(STARTABLE_STATES, state)
export const canRestartBot = (state: State): boolean => isOneOf(RESTARTABLE_STATES, state)
export const canArchiveBot = (state: State): boolean => isOneOf(ARCHIVABLE_STATES, state)
export const isTerminalState = (state: State): boolean => isOneOf(TERMINAL_STATES, state)

/** What the archive request does in this state: a draft has never traded, so it is deleted. */
export function archiveActionKind(state: State): 'delete' | 'archive' | undefined {
  if (!canArchiveBot(state)) return undefined
  return state === 'DRAFT' ? 'delete' : 'archive'
}

export const KNOWN_BAND_STATES: ReadonlySet<string> = new Set([
  'IN_BAND',
  'PARTIAL',
  'OUT_OF_BAND',
  'NO_REFERENCE',
])

/** The fee of one trade, as a fraction. */
export const ASSUMED_FEE_PCT = 0.001
/** The fees of one purchase and one sale. */
export const ROUND_TRIP_FEE = 0.002

export interface Pnl {
  realized: number | null
  unrealized: number | null
  net: number | null
}
export function readPnl(analytics: BotAnalytics | null | undefined): Pnl {
  const read = (value: unknown) => exactNumber(value) ?? null
  return {
    realized: read(analytics?.realizedPnl),
    unrealized: read(analytics?.unrealizedPnl),
    net: read(analytics?.netPnl),
  }
}

/** What the fields of a spending limit hold at first when a bot restarts. */
export function prefillRestartReserve(
  instance: Pick<BotInstance, 'budgetCap'>,
  strategy: Pick<BotStrategy, 'type' | 'quoteCoin' | 'params'> | undefined,
): { reserveCoin: string; reserveAmount: string } {
  const reserveCoin = strategy?.quoteCoin.trim().toUpperCase() || 'USDT'
  const { budgetCap } = instance
  if ((exactNumber(budgetCap) ?? 0) > 0) return { reserveCoin, reserveAmount: String(budgetCap).trim() }
  const params = strategy?.type === 'RECURRING_BUY' ? asRecord(parseJson(strategy.params)) : {}
  const perBuy = new Big(exactNumber(params.perBuyQuote) ?? 0)
  return { reserveCoin, reserveAmount: perBuy.gt(0) ? plain(perBuy.times(10)) : '' }
}

export interface LimitFields {
  reserveCoin?: string
  reserveAmount?: string
}

/** A typed coin or pair, as the exchange writes it. */
export const asCoin = (typed: string): string => inLatin(typed).trim().toUpperCase()

/** A typed spending limit as it is sent; undefined when it isn't valid. Only a recurring buy can't do without one. */
export function checkSpendingLimit(
  type: string | undefined,
  coinTyped: string,
  amountTyped: string,
): LimitFields | undefined {
  const coin = asCoin(coinTyped)
  const amount = amountTyped.trim()
  const isNeeded = type === 'RECURRING_BUY'
  if (amount === '' && !isNeeded) return {}
  if (amount.includes(',') || !positive(amount) || (isNeeded && coin === '')) return undefined
  return { reserveCoin: coin || 'USDT', reserveAmount: asSent(amount) }
}

export interface CreateBotFields {
  type: BotType
  symbol: string
  baseCoin?: string | undefined
  quoteCoin?: string | undefined
  /** The strategy's parameters as JSON, each value a text. */
  params: string
}

/** Fields that are undefined aren't sent. */
export const buildCreateBotPayload = ({
  type,
  symbol,
  baseCoin,
  quoteCoin,
  params,
  startImmediately,
}: CreateBotFields & { startImmediately?: boolean }) => ({
  type,
  symbol,
  baseCoin,
  quoteCoin,
  params,
  ...(startImmediately && { startImmediately: 'true' }),
})

export const buildBotListParams = (includeArchived: boolean) =>
  includeArchived ? { includeArchived: 'true' } : {}

export function buildRestartBotParams(botId: string | number, { reserveCoin, reserveAmount }: LimitFields) {
  const [coin, amount] = [reserveCoin?.trim(), reserveAmount?.trim()]
  return {
    botId: String(botId),
    ...(coin && { reserveCoin: coin }),
    ...(amount && { reserveAmount: amount }),
  }
}
