/*
 * Draws a series as a line over a tinted area, with five levels at the left and dates below.
 * plotSeries works out the scale once, and its yOf places the levels, so they match the curve.
 */
import { View } from 'react-native'
import { Path, Polygon, Polyline, Svg, Text } from 'react-native-svg'
import { colors, type } from '#/core/theme/theme'
import { compact, labelledPoints, plotSeries } from '#/features/copy-trading/chartRules'

interface PnlChartProps {
  /** Oldest first. */
  values: readonly number[]
  /** One for each value, else none shows. */
  labels?: readonly string[]
  width: number
  height?: number
  /** Formats the figures of the axis. */
  fmt?: (value: number) => string
}

const AXIS = 40
const [TOP, END] = [10, 8]

/** A result over time. The scale always includes 0. */
export function PnlChart({ values, labels = [], width, height = 180, fmt = compact }: PnlChartProps) {
  // A line needs two points. The empty box has the chart's size, so the layout around it does not
  // jump.
  if (values.length < 2) return <View style={{ width, height }} />
  const room = { left: AXIS, top: TOP, width: width - AXIS - END }
  // Dates need 18 below the plot instead of 8: a height of 180 leaves 180 - 10 - 18 = 152.
  const plot = plotSeries(values, { ...room, height: height - TOP - (labels.length > 0 ? 18 : 8) })
  const { low, span, yOf, points } = plot
  // The last value decides the colour, not the direction: a fall from 50 to 10 is still green.
  const good = values.at(-1)! >= 0
  // Five even steps: low -20 and span 100 give -20, 5, 30, 55 and 80.
  const levels = [0, 1, 2, 3, 4].map((step) => low + (span * step) / 4)
  const text = { fill: colors.textMuted, fontSize: 9, fontFamily: type.mono }
  return (
    <Svg width={width} height={height} aria-hidden>
      {levels.map((level) => {
        // Levels are computed fractions, so zero is matched with a tolerance: below 0.1 for a span
        // of 100.
        const isZero = Math.abs(level) < span / 1000
        return (
          <Path
            key={level}
            d={`M${AXIS} ${yOf(level)}H${width - END}`}
            stroke={isZero ? colors.textMuted : colors.border}
            strokeWidth={isZero ? 1 : 0.5}
            {...(isZero && { strokeDasharray: '3 3' })}
          />
        )
      })}
      {levels.map((level) => (
        <Text key={level} x={AXIS - 5} y={yOf(level) + 3} textAnchor="end" {...text}>
          {fmt(level)}
        </Text>
      ))}
      <Polygon points={plot.area} fill={good ? 'rgba(0,214,143,0.12)' : 'rgba(245,71,93,0.10)'} />
      <Polyline
        points={plot.line}
        fill="none"
        stroke={good ? colors.green : colors.red}
        strokeWidth={2}
        strokeLinejoin="round"
        strokeLinecap="round"
      />
      {labels.length === values.length &&
        labelledPoints(labels.length).map((at, place, all) => (
          <Text
            key={at}
            x={points[at]!.x}
            y={height - 5}
            textAnchor={place === 0 ? 'start' : place === all.length - 1 ? 'end' : 'middle'}
            {...text}
          >
            {labels[at]}
          </Text>
        ))}
    </Svg>
  )
}
