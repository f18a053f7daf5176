/*
 * Draws a small line chart of a series with a tinted area and an optional zero line. `plotSeries`
 * turns the values into coordinates, and the trend from first to last value picks the colours.
 */
import { View } from 'react-native'
import { Path, Polygon, Polyline, Svg } from 'react-native-svg'
import { colors } from '#/core/theme/theme'
import { plotSeries } from './chartRules'

interface CopySparklineProps {
  /** Oldest first. */
  values: readonly number[]
  width?: number
  height?: number
  /** Green or red by the trend when left out. */
  color?: string
  strokeWidth?: number
  showBaseline?: boolean
}

/** Profit over time. `showBaseline` adds a dashed line at zero. */
export function CopySparkline(props: CopySparklineProps) {
  const { values, width = 120, height = 40, strokeWidth = 2, showBaseline = true } = props
  // A line needs two points. The empty box has the chart's size, so the layout doesn't shift once
  // values arrive.
  if (values.length < 2) return <View style={{ width, height }} />
  // Keeps thick strokes and round ends from being cut off at the top and bottom: a stroke of 2 in
  // a height of 40 leaves 34 for the plot, starting at 3.
  const inset = strokeWidth + 1
  const { line, area, zero } = plotSeries(values, { left: 0, top: inset, width, height: height - 2 * inset })
  // Only the two ends count, and a series that ends where it began is up.
  const up = values.at(-1)! >= values[0]!
  return (
    <Svg width={width} height={height}>
      <Polygon points={area} fill={up ? 'rgba(0,214,143,0.10)' : 'rgba(245,71,93,0.08)'} />
      {showBaseline && (
        <Path d={`M0 ${zero}H${width}`} stroke={colors.border} strokeWidth={1} strokeDasharray="3 3" />
      )}
      <Polyline
        points={line}
        fill="none"
        stroke={props.color ?? (up ? colors.green : colors.red)}
        strokeWidth={strokeWidth}
        strokeLinejoin="round"
        strokeLinecap="round"
      />
    </Svg>
  )
}
