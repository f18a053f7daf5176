import { queryOptions } from '@tanstack/react-query'
import { asRecord } from '#/core/answers/readAnswer'
import { apiFetch } from '#/core/api/client'
import { KLINES_API_BASE } from '#/core/api/config'
import { colors } from '#/core/theme/theme'
import type { Candle, VolumeBar } from './chart-page/types'

export const CHART_INTERVALS = [
  { key: '1m', resolution: '1', seconds: 60, hosted: '1' },
  { key: '5m', resolution: '5', seconds: 300, hosted: '5' },
  { key: '15m', resolution: '15', seconds: 900, hosted: '15' },
  { key: '1h', resolution: '60', seconds: 3600, hosted: '60' },
  { key: '4h', resolution: '240', seconds: 14_400, hosted: '240' },
  { key: '1d', resolution: '1D', seconds: 86_400, hosted: 'D' },
] as const
export type ChartInterval = (typeof CHART_INTERVALS)[number]

export const CHART_BARS = 300
const KLINES_TIMEOUT_MS = 12_000

export interface CandleHistory {
  candles: Candle[]
  volumes: VolumeBar[]
}
type Row = [time: number, open: number, high: number, low: number, close: number, volume: number]

/** The exchange's own candles of a pair such as BTCUSDT. Undefined when there are none. */
export async function loadInternal(
  pair: string,
  { resolution, seconds }: ChartInterval,
  now = Date.now(),
): Promise<CandleHistory | undefined> {
  const to = Math.floor(now / 1000)
  const from = to - CHART_BARS * seconds
  const answer = asRecord(
    await apiFetch(
      `/market/data/candles/history?symbol=${encodeURIComponent(pair)}&resolution=${resolution}&from=${from}&to=${to}`,
      { skipAuth: true, retries: 0 },
    ).catch(() => undefined),
  )
  if (answer.s !== 'ok' || !Array.isArray(answer.t)) return undefined
  const column = (name: string): unknown[] => (Array.isArray(answer[name]) ? answer[name] : [])
  const [o = [], h = [], l = [], c = [], v = []] = ['o', 'h', 'l', 'c', 'v'].map(column)
  return toHistory(
    answer.t.map((time, at) => [
      Number(time),
      Number(o[at] ?? 0),
      Number(h[at] ?? 0),
      Number(l[at] ?? 0),
      Number(c[at] ?? 0),
      Number(v[at]),
    ]),
  )
}

/** Candles from Binance's public service: another company, which gets none of our headers. */
export async function loadBinance(pair: string, { key }: ChartInterval): Promise<CandleHistory | undefined> {
  const stop = new AbortController()
  const timer = setTimeout(() => stop.abort(), KLINES_TIMEOUT_MS)
  try {
    const answer = await fetch(
      `${KLINES_API_BASE}/api/v3/klines?symbol=${encodeURIComponent(pair)}&interval=${key}&limit=${CHART_BARS}`,
      { headers: { Accept: 'application/json' }, signal: stop.signal },
    )
    const rows: unknown = await answer.json()
    if (!Array.isArray(rows)) return undefined
    return toHistory(
      rows.filter(Array.isArray).map((row: unknown[]) => {
        const [time, ...figures] = row.slice(0, 6).map(Number)
        return [Math.floor(time! / 1000), ...figures] as Row
      }),
    )
  } catch {
    return undefined
  } finally {
    clearTimeout(timer)
  }
}

/**
 * The charting library needs rising times, each once. Of two candles of one time the later row counts. A candle that
 * lacks a price is left out: drawn at 0, it would press the others flat.
 */
function toHistory(rows: Row[]): CandleHistory | undefined {
  const byTime = new Map(
    rows
      .filter((row) => row.length >= 5 && row.slice(0, 5).every((figure) => figure > 0 && figure < Infinity))
      .map((row) => [row[0], row]),
  )
  if (byTime.size === 0) return undefined
  const sorted = [...byTime.values()].sort(([one], [other]) => one - other)
  return {
    candles: sorted.map(([time, open, high, low, close]) => ({ time, open, high, low, close })),
    volumes: sorted.map(([time, open, , , close, volume]) => ({
      time,
      value: Number.isFinite(volume) ? volume : 0,
      color: close >= open ? colors.greenMuted : colors.redMuted,
    })),
  }
}

export const candlesQuery = (pair: string, interval: ChartInterval) =>
  queryOptions({
    queryKey: ['market', 'candles', pair, interval],
    async queryFn() {
      const own = await loadInternal(pair, interval)
      const history = own ?? (await loadBinance(pair, interval))
      if (!history) throw new Error('No candles')
      return { ...history, own: own !== undefined }
    },
    // No live price moves the public candles, so they are read more often. Each read tries our own first.
    refetchInterval: ({ state: { data, dataUpdatedAt } }) =>
      data?.own ? untilFinal(interval.seconds, dataUpdatedAt) : RETRY_MS,
  })

/** How long after its end a candle's figures are final, plus a random part, so that not all phones ask at once. */
const CANDLE_SETTLES_MS = 1500 + Math.floor(3000 * Math.random())
const RETRY_MS = 10_000

/** Milliseconds from now until the candle that ran at the last answer is final. Each render restarts the wait. */
export function untilFinal(seconds: number, answeredAt: number): number {
  const length = seconds * 1000
  const finalAt = (Math.floor((answeredAt - CANDLE_SETTLES_MS) / length) + 1) * length + CANDLE_SETTLES_MS
  const wait = finalAt - Date.now()
  return wait > 0 ? wait : RETRY_MS
}

/** What an outside charting service calls the pair. Null when the exchange names nothing. */
export const hostedSymbolQuery = (pair: string) =>
  queryOptions({
    queryKey: ['market', 'chart-provider', pair],
    async queryFn() {
      const path = `/market/data/market-source/chart-provider?symbol=${encodeURIComponent(pair)}`
      const answer = asRecord(await apiFetch(path, { skipAuth: true, retries: 0 }))
      const name = asRecord(answer.data).tvSymbol ?? answer.tvSymbol
      return typeof name === 'string' && name ? name : null
    },
    staleTime: Infinity,
    // Not retried: a later answer would put the outside chart in place of a "Retry".
    refetchInterval: false,
  })
