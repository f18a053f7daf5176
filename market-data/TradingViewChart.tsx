/*
 * Shows a hosted chart in a web page, with interval buttons above it and a cover while it loads.
 * Symbol, interval and colours all go into one HTML text, which is also the web page's key and the
 * mark of what has loaded. So a change to any of them that alters the text mounts a new page and
 * brings the cover back.
 */
import { useState } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { TRADINGVIEW_ORIGIN } from '#/core/api/config'
import { useTranslation } from '#/core/texts/i18n'
import { colors, isDark, radius } from '#/core/theme/theme'
import { Loading } from '#/core/ui/states'
import { Text } from '#/core/ui/text'
import { WebPage } from '#/core/ui/WebPage'
import { ChartCover, ChartFrame, DARK_GROUND } from './ChartFrame'
import { hostedChartText, isTradingViewUrl } from './hostedChart'
import { IntervalPills } from './IntervalPills'

/**
 * The values equal the `hosted` ones of `CHART_INTERVALS` in candles.ts, so an interval can be
 * handed over from there.
 */
export const TV_INTERVALS = [
  { value: '1', label: '1m' },
  { value: '5', label: '5m' },
  { value: '15', label: '15m' },
  { value: '60', label: '1H' },
  { value: '240', label: '4H' },
  { value: 'D', label: '1D' },
] as const

interface TradingViewChartProps {
  /** The service's own name of the instrument, such as NASDAQ:AAPL. */
  tvSymbol: string
  /**
   * Where the selection starts. A press on a button changes only the state in here, and the parent
   * isn't told.
   */
  interval?: string
  /** Height of the chart, which fills the space it is given when this is left out. */
  height?: number
  hideLegend?: boolean
  /** A note laid over the chart's lower edge. */
  overlayLabel?: string
  /**
   * Hides just the buttons; the chart then follows `interval` alone.
   */
  hideIntervals?: boolean
  forceDark?: boolean
  containerStyle?: StyleProp<ViewStyle>
  boxStyle?: StyleProp<ViewStyle>
}

/** The chart of an outside service: for stocks, and wherever our own chart has no candles or can't run. */
export function TradingViewChart(props: TradingViewChartProps) {
  const { tvSymbol, interval = '15', height, hideLegend = false, forceDark = false } = props
  const { t } = useTranslation()
  const [given, setGiven] = useState(interval)
  const [selected, setSelected] = useState(interval)
  // The text that finished loading, rather than a flag: once the text changes, the two differ and
  // the cover is back in the same render, with nothing to reset.
  const [loaded, setLoaded] = useState('')
  // Setting state while rendering makes React start this component again before its children
  // render, so no page is built for the old interval. `given` has to be updated too, or this would
  // repeat without end. Example: at '15' the user picks '60', which survives further renders with
  // '15'; when the prop becomes '240', that replaces it.
  if (given !== interval) {
    setGiven(interval)
    setSelected(interval)
  }

  const background = forceDark ? DARK_GROUND : colors.bg
  // Built in each render, so equal inputs have to give an equal string; otherwise the page would
  // be mounted anew each time.
  const text = hostedChartText({
    tvSymbol,
    interval: selected,
    hideLegend,
    dark: forceDark || isDark,
    background,
    unavailable: t('trading.chart.unavailable'),
  })
  // Without a height, the column and the frame share out the space given, and the frame asks for
  // at least 220.
  const fill = height === undefined && styles.fill
  return (
    <View style={[styles.column, fill, props.containerStyle]}>
      {!props.hideIntervals && (
        <IntervalPills options={TV_INTERVALS} value={selected} onChange={setSelected} />
      )}
      <ChartFrame
        height={height}
        dark={forceDark}
        style={[height === undefined && styles.filling, props.boxStyle]}
      >
        <WebPage
          key={text}
          scripts
          storage
          label={t('trading.chart.label', { symbol: tvSymbol })}
          html={text}
          baseUrl={TRADINGVIEW_ORIGIN}
          mayOpen={isTradingViewUrl}
          background={background}
          onLoadEnd={() => setLoaded(text)}
        />
        {props.overlayLabel ? (
          <View style={styles.note}>
            <Text style={styles.noteText}>{props.overlayLabel}</Text>
          </View>
        ) : null}
        {loaded !== text && (
          <ChartCover dark={forceDark}>
            <Loading />
          </ChartCover>
        )}
      </ChartFrame>
    </View>
  )
}

const styles = StyleSheet.create({
  column: { gap: 4 },
  fill: { flex: 1 },
  filling: { minHeight: 220 },
  note: {
    position: 'absolute',
    left: 8,
    right: 8,
    bottom: 8,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
    pointerEvents: 'none',
  },
  noteText: { color: colors.textSecondary, fontSize: 11, textAlign: 'center' },
})
