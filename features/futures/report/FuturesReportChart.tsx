/*
 * Draws the daily results of a report as bars, with their running total as a line over them.
 * `buildFuturesReportChartGeometry` turns the points into shapes for the current width, and this
 * component only paints them. Layout reports the real width, which goes into the state and has the
 * shapes worked out again. When there is no geometry, nothing is rendered.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { Path, Rect, Svg } from 'react-native-svg'
import { LeftToRight } from '#/core/platform/direction'
import { colors, font } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { buildFuturesReportChartGeometry } from './chartGeometry'
import { formatReportAmount, type ReportDailyPoint } from './reportReader'

/**
 * Used for the geometry and the view box alike, so that one unit of the drawing is one unit of
 * layout.
 */
const HEIGHT = 160
const LINE_GOLD = '#f0b90b'

/** The list below the chart has the last days in figures. */
export function FuturesReportChart({ daily, coin }: { daily: readonly ReportDailyPoint[]; coin: string }) {
  // A first guess, used until the layout has been measured.
  const [width, setWidth] = useState(300)
  const drawn = buildFuturesReportChartGeometry(daily, width, HEIGHT)
  if (!drawn) return null
  return (
    <LeftToRight
      onLayout={({ nativeEvent }) => {
        // Whole units keep fractions of a width from causing another drawing. A width of 40 or
        // less is ignored and the last one stays.
        const room = Math.floor(nativeEvent.layout.width)
        if (room > 40) setWidth(room)
      }}
    >
      <Row between>
        <Label style={styles.axis}>{formatReportAmount(drawn.maxLabel, coin, true)}</Label>
        <Label style={styles.axis}>{formatReportAmount(drawn.minLabel, coin, true)}</Label>
      </Row>
      <Svg width={width} height={HEIGHT} viewBox={`0 0 ${width} ${HEIGHT}`}>
        <Path d={`M0 ${drawn.zeroY}H${width}`} stroke={colors.border} strokeWidth="1" strokeDasharray="3 3" />
        {drawn.bars.map(({ x, y, width: wide, height, positive }, day) => (
          <Rect
            key={day}
            x={x}
            y={y}
            width={wide}
            height={height}
            rx="2"
            fill={positive ? colors.green : colors.red}
            fillOpacity={0.85}
          />
        ))}
        <Path
          d={drawn.cumulativePath}
          fill="none"
          stroke={LINE_GOLD}
          strokeWidth="2"
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </Svg>
      <Row between>
        <Label style={styles.axis}>{drawn.startDate}</Label>
        <Label style={styles.axis}>{drawn.endDate}</Label>
      </Row>
    </LeftToRight>
  )
}

/**
 * The font is spread first, so that the values after it win.
 */
const styles = StyleSheet.create({
  axis: { ...font.mono, color: colors.textMuted, fontSize: 11, letterSpacing: 0 },
})
