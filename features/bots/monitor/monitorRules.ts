import { asRecord, entryOf, exactNumber, parseJson, readText } from '#/core/answers/readAnswer'
import { fmtAmount, plusIfPositive } from '#/core/format/numbers'
import { readLocalTime } from '#/core/format/time'
import type { BandState, BotInstance, BotStrategy } from '#/features/bots/botRecords'
import {
  canRestartBot,
  isTerminalState,
  KNOWN_BAND_STATES,
  STARTABLE_STATES,
  STOPPABLE_STATES,
} from '#/features/bots/botRules'
import type { CcTone } from '#/features/bots/console/palette'
import type { SpacingMode } from '#/features/bots/grid/gridRules'
import { isInDollars } from '#/features/bots/pairs/pairRules'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE

const isEmpty = (value: unknown) => value === undefined || value === null || value === ''
/** Undefined for what is missing or no time. */
const readMoment = (value: unknown): number | undefined =>
  typeof value === 'number' || typeof value === 'string' ? readLocalTime(value)?.getTime() : undefined

/** How long a bot has run, in milliseconds: until its run ended if that time is known, else until now. */
export function elapsedOf(
  {
    state,
    createdAt,
    startedAt,
    stoppedAt,
  }: Pick<BotInstance, 'state' | 'createdAt' | 'startedAt' | 'stoppedAt'>,
  now: number,
): number | undefined {
  const start = readMoment(startedAt ?? createdAt)
  if (start === undefined) return undefined
  const stop = isTerminalState(state) ? readMoment(stoppedAt) : undefined
  return (stop !== undefined && stop > start ? stop : now) - start
}

/** 1d 5h, 2h 7m or 45m, the same in every language. */
export function runtimeText(elapsed: number | undefined): string {
  if (elapsed === undefined || elapsed <= 0) return '—'
  const minutes = Math.floor(elapsed / MINUTE)
  const [days, hours] = [Math.floor(minutes / 1440), Math.floor((minutes % 1440) / 60)]
  if (days > 0) return `${days}d ${hours}h`
  return hours > 0 ? `${hours}h ${minutes % 60}m` : `${minutes}m`
}

/** The return so far and for a year, both in percent. The latter needs a run of at least a day. */
export function returnsOf(net: number | null, deployed: number | undefined, elapsed: number | undefined) {
  const gain = net !== null && deployed !== undefined && deployed > 0 ? (net / deployed) * 100 : undefined
  const days = (elapsed ?? 0) / DAY
  return { gain, apr: gain !== undefined && days >= 1 ? gain * (365.25 / days) : undefined }
}

const signed = (value: number, text: string) => (value > 0 ? `+${text}` : text)
export const percentText = (value: number | undefined): string =>
  value === undefined ? '—' : signed(value, `${value.toFixed(2)}%`)
export const plainText = (value: number | undefined): string =>
  value === undefined ? '—' : signed(value, value.toFixed(2))
/** A profit in the pair's quote coin: of one that isn't a dollar, a little may be worth a lot. */
export function pnlText(value: number | null, symbol = ''): string {
  const decimals = isInDollars(symbol) ? 2 : 8
  return value === null ? '— · —' : plusIfPositive(value, decimals) + fmtAmount(value, decimals)
}

/** A price or quantity of an order. What is no number is shown as it came. */
export function orderFigure(value: unknown): string {
  if (isEmpty(value)) return '--'
  const number = exactNumber(value)
  return number === undefined ? readText(value) || '--' : fmtAmount(number, 8)
}

export interface GridConfig {
  lower: number
  upper: number
  gridCount: number
  spacingMode: SpacingMode
}

/** The grid to draw for a grid bot, else undefined. A futures grid is always drawn with even steps. */
export function parseGridConfig(strategy: BotStrategy | undefined): GridConfig | undefined {
  if (strategy?.type !== 'SPOT_GRID' && strategy?.type !== 'FUTURES_GRID') return undefined
  const params = asRecord(parseJson(strategy.params))
  const lower = exactNumber(params.lowerPrice) ?? 0
  const upper = exactNumber(params.upperPrice) ?? 0
  const gridCount = exactNumber(params.gridCount) ?? 0
  if (!(lower > 0 && upper > lower && gridCount >= 2)) return undefined
  const isGeometric =
    strategy.type === 'SPOT_GRID' && readText(params.gridSpacingMode).toUpperCase() === 'GEOMETRIC'
  return { lower, upper, gridCount, spacingMode: isGeometric ? 'GEOMETRIC' : 'ARITHMETIC' }
}

/** Only a spot grid that may still trade has a band worth asking for. */
export const hasBand = (type: string | undefined, state: string | undefined): boolean =>
  type === 'SPOT_GRID' &&
  state !== undefined &&
  (STARTABLE_STATES.has(state) || STOPPABLE_STATES.has(state) || canRestartBot(state))

const bandTones: Readonly<Record<string, CcTone>> = {
  IN_BAND: 'lime',
  PARTIAL: 'cyan',
  OUT_OF_BAND: 'red',
  NO_REFERENCE: 'amber',
}
export const bandStateOf = ({ state }: BandState): string =>
  KNOWN_BAND_STATES.has(state) ? state : 'UNKNOWN'
export const bandTone = (state: string): CcTone => entryOf(bandTones, state) ?? 'dim'

/** 0.0125 is 1.25%. */
export const bandPercent = (band: number | undefined): string =>
  band === undefined ? '—' : `${Number((band * 100).toFixed(4))}%`
