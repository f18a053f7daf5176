import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, palettes } from '#/core/theme/theme'
import { isUnread } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Text } from '#/core/ui/text'
import {
  FOREX_INTERVALS,
  forexCandlesQuery,
  toForexTVSymbol,
  type ForexInterval,
} from '#/features/forex/forexCandles'
import { plainName } from '#/features/forex/forexRules'
import { ChartPage } from '#/market-data/chart-page/ChartPage'
import { packedChartQuery } from '#/market-data/chart-page/chartText'
import type { ChartLook, ChartPriceLine } from '#/market-data/chart-page/types'
import { ChartCover, ChartFrame, DARK_GROUND } from '#/market-data/ChartFrame'
import { IntervalPills } from '#/market-data/IntervalPills'
import { TradingViewChart } from '#/market-data/TradingViewChart'

interface ForexChartProps<Line extends ChartPriceLine> {
  /** EURUSD or EUR/USD. */
  symbol: string
  /** Decimals of its prices. */
  digits?: number
  /** Height of the chart, which fills the space it is given when this is left out. */
  height?: number
  lines?: readonly Line[]
  /** Moves the last candle; undefined while the market is closed or the price unknown. */
  price?: number | undefined
  /** The outside chart's own name of the instrument, where it can't be guessed. */
  tvSymbol?: string
  hideIntervals?: boolean
  /** Left out, the chart keeps its own choice. */
  interval?: ForexInterval
  onIntervalChange?: (interval: ForexInterval) => void
  onLineClick?: (line: Line) => void
  forceDark?: boolean
  /** Drawn over our own or the outside chart, but not over the note below the outside one. */
  children?: ReactNode
}

/** Our own candles and the user's positions. When the candles can't be loaded or drawn, an outside chart stands in. */
export function ForexChart<Line extends ChartPriceLine>(props: ForexChartProps<Line>) {
  const { symbol, digits = 5, height, price, hideIntervals = false, forceDark = false } = props
  const { t } = useTranslation()
  const [own, setOwn] = useState<ForexInterval>('15m')
  const [unable, setUnable] = useState(false)
  const [wasDown, setWasDown] = useState(false)
  const code = plainName(symbol)
  const interval = FOREX_INTERVALS.find(({ key }) => key === (props.interval ?? own)) ?? FOREX_INTERVALS[2]
  const cache = useQueryClient()
  const candles = forexCandlesQuery(code, interval)
  const history = useQuery(candles)
  const packed = useQuery(packedChartQuery)

  const isLive = price !== undefined
  // The candles lack what was traded while there was no price. `history.isStale` would render the chart on each change.
  const catchUp = useEffectEvent(() => {
    if (isLive && history.data)
      void cache.refetchQueries({ queryKey: candles.queryKey, exact: true, stale: true })
  })
  useEffect(() => catchUp(), [isLive])

  // Once candles have failed, the outside chart also stays for the next instrument, until its candles have come.
  const isDown = history.data === undefined && (wasDown || isUnread(history))
  if (isDown !== wasDown) setWasDown(isDown)
  const fill = height === undefined && styles.fill

  if (isDown || unable || packed.isError) {
    const tvSymbol = props.tvSymbol || toForexTVSymbol(code)
    return (
      <View style={[styles.column, fill]}>
        <View style={fill}>
          <TradingViewChart
            tvSymbol={tvSymbol}
            interval={interval.hosted}
            height={height}
            hideLegend
            hideIntervals={hideIntervals}
            forceDark={forceDark}
            overlayLabel={t('mobile.forexChart.hosted')}
          />
          {props.children}
        </View>
        <Text style={[styles.note, forceDark && styles.darkNote]}>
          {t('mobile.forexChart.hostedNote', { symbol: tvSymbol })}
        </Text>
      </View>
    )
  }

  return (
    <View style={[styles.column, fill]}>
      {!hideIntervals && (
        <IntervalPills
          options={intervalPills}
          value={interval.key}
          onChange={props.onIntervalChange ?? setOwn}
        />
      )}
      <ChartFrame height={height} dark={forceDark}>
        {packed.data && (
          <ChartPage
            packed={packed.data}
            look={forceDark ? darkLook : look}
            fills={height === undefined}
            label={t('trading.chart.label', { symbol: code })}
            candles={history.data}
            precision={digits}
            view={`${code} ${interval.key}`}
            price={price ?? 0}
            seconds={interval.seconds}
            lines={props.lines}
            onLinePress={props.onLineClick}
            onFail={() => setUnable(true)}
          />
        )}
        {!(packed.data && history.data) && (
          <ChartCover dark={forceDark}>
            <Loading />
          </ChartCover>
        )}
        {props.children}
      </ChartFrame>
    </View>
  )
}

const intervalPills = FOREX_INTERVALS.map(({ key }) => ({ value: key, label: key }))

const look: ChartLook = {
  narrowestCandle: 3,
  colors: {
    background: colors.bg,
    text: colors.textMuted,
    grid: colors.border,
    up: colors.green,
    down: colors.red,
    badge: colors.textSecondary,
    onBadge: '#FFFFFF',
    badgeSide: '#161A1F',
    onBadgeSide: '#FFFFFF',
  },
}
const darkLook: ChartLook = {
  ...look,
  colors: { ...look.colors, background: DARK_GROUND, grid: '#1E2329', text: palettes.dark.textMuted },
}

const styles = StyleSheet.create({
  column: { gap: 4 },
  fill: { flex: 1 },
  note: { paddingHorizontal: 8, color: colors.textSecondary, fontSize: 11, lineHeight: 15 },
  darkNote: { color: palettes.dark.textSecondary },
})
