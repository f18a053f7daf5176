import {
  asRecord,
  exactNumber,
  isRecord,
  needList,
  readBareList,
  readList,
  readText,
  type ServerRecord,
} from '#/core/answers/readAnswer'

/** A sum or a time as the exchange writes it: a number, a text, or nothing. */
type RawFigure = unknown

export interface BotInstance {
  id: string
  state: string
  /** The spending limit. */
  budgetCap: RawFigure
  /** Milliseconds, or a text. */
  createdAt: RawFigure
  startedAt: RawFigure
  stoppedAt: RawFigure
}
export interface BotStrategy {
  /** Empty for a strategy that can't be published. */
  id: string
  type: string
  symbol: string
  quoteCoin: string
  /** JSON. */
  params: string
}
export interface BotListRow {
  instance: BotInstance
  strategy?: BotStrategy | undefined
}
export interface BotOrder {
  id: string
  side: string
  price: RawFigure
  qty: RawFigure
  filledQty: RawFigure
  state: string
}
export interface BotAnalytics {
  realizedPnl?: RawFigure
  unrealizedPnl?: RawFigure
  netPnl?: RawFigure
  fillCount?: RawFigure
  deployedCapital?: RawFigure
  excessVsHodl?: RawFigure
  mark?: RawFigure
}
export interface BotDetail extends BotListRow {
  orders: BotOrder[]
  analytics?: BotAnalytics | undefined
  budgetCapMeaning: string
}
/** How much of a grid can trade now: the exchange takes its orders only near the market. */
export interface BandState {
  applicable: boolean
  state: string
  totalLevels: number
  placeableLevels: number
  bandLow: number | undefined
  bandHigh: number | undefined
  /** Half the band's width, as a fraction of the reference. */
  band: number | undefined
  reference: number | undefined
  referenceIsOwnLastTrade: boolean
  message: string
  startWouldBeRefused: boolean
}
export interface BotTemplate {
  id: string
  name: string
  description: string
  strategyType: string
  symbol: string
  cloneCount: number
  baseCoin: string
  quoteCoin: string
  /** JSON. */
  paramsJson: string
}
export interface BotConfig {
  enabledStrategies: ReadonlySet<string>
  eligibleSymbols: ReadonlySet<string>
  /** The smallest order of each pair, in its quote coin. */
  effectiveMinBySymbol: ReadonlyMap<string, number>
}

const readInstance = (row: ServerRecord): BotInstance => ({
  id: readText(row.id),
  state: readText(row.state),
  budgetCap: row.budgetCap,
  createdAt: row.createdAt,
  startedAt: row.startedAt,
  stoppedAt: row.stoppedAt,
})

function readStrategy(value: unknown): BotStrategy | undefined {
  if (!isRecord(value)) return undefined
  return {
    id: readText(value.id),
    type: readText(value.type),
    symbol: readText(value.symbol),
    quoteCoin: readText(value.quoteCoin),
    params: readText(value.params),
  }
}

/** Leaves out bots without an id: they can't be opened, started or stopped. */
export const readBotRows = (answer: unknown): BotListRow[] =>
  needList(answer)
    .map((row) => ({ instance: readInstance(asRecord(row.instance)), strategy: readStrategy(row.strategy) }))
    .filter(({ instance }) => instance.id !== '')

/** Undefined when no bot has this id, or it is somebody else's. */
export function readBotDetail(answer: unknown): BotDetail | undefined {
  const { instance, strategy, orders, analytics, budgetCapMeaning } = asRecord(answer)
  if (!isRecord(instance)) return undefined
  return {
    instance: readInstance(instance),
    strategy: readStrategy(strategy),
    orders: readBareList(orders).map((row) => ({
      id: readText(row.id),
      side: readText(row.side),
      price: row.price,
      qty: row.qty,
      filledQty: row.filledQty,
      state: readText(row.state),
    })),
    analytics: isRecord(analytics) ? analytics : undefined,
    budgetCapMeaning: readText(budgetCapMeaning),
  }
}

/** The points of a profit curve; those without a figure are left out. */
export const readPnlHistory = (answer: unknown): number[] =>
  readList(answer).flatMap(({ netPnl }) => exactNumber(netPnl) ?? [])

export function readBandState(answer: unknown): BandState {
  const row = asRecord(answer)
  return {
    applicable: row.applicable === true,
    state: readText(row.state),
    totalLevels: exactNumber(row.totalLevels) ?? 0,
    placeableLevels: exactNumber(row.placeableLevels) ?? 0,
    bandLow: exactNumber(row.bandLow),
    bandHigh: exactNumber(row.bandHigh),
    band: exactNumber(row.band),
    reference: exactNumber(row.reference),
    referenceIsOwnLastTrade: row.referenceIsOwnLastTrade === true,
    message: readText(row.message),
    startWouldBeRefused: row.startWouldBeRefused === true,
  }
}

export const readTemplate = (row: ServerRecord): BotTemplate => ({
  id: readText(row.id),
  name: readText(row.name),
  description: readText(row.description),
  strategyType: readText(row.strategyType),
  symbol: readText(row.symbol),
  cloneCount: exactNumber(row.cloneCount) ?? 0,
  baseCoin: readText(row.baseCoin),
  quoteCoin: readText(row.quoteCoin),
  paramsJson: readText(row.paramsJson),
})

/** Null for an empty answer: then nothing is ruled out. */
export function readBotConfig(answer: unknown): BotConfig | null {
  if (!isRecord(answer)) return null
  const { strategies, pairs } = answer
  const enabled = readBareList(strategies).filter(({ type, enabled: on }) => readText(type) && on === true)
  const known = readBareList(pairs).flatMap(({ symbol, eligible, effectiveMinNotional: least }) => {
    const name = readText(symbol).toUpperCase()
    return name ? [{ name, eligible: eligible === true, least: exactNumber(least) }] : []
  })
  return {
    enabledStrategies: new Set(enabled.map(({ type }) => readText(type).toUpperCase())),
    eligibleSymbols: new Set(known.filter(({ eligible }) => eligible).map(({ name }) => name)),
    effectiveMinBySymbol: new Map(
      known.flatMap(({ name, least }) => (least === undefined ? [] : [[name, least] as const])),
    ),
  }
}
