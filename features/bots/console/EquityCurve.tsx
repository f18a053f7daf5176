/*
 * Draws a series of numbers as an SVG line over a filled area, with three faint grid lines, a
 * dashed line at the height of the first value and a marker on the last point. The view measures
 * its own width first, `curveThrough` turns data and size into path strings, and no picture
 * appears until that yields a curve. The moving line is a separate animated view above the
 * picture, left out when the system asks for less motion.
 */
import { useEffect, useMemo, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { Circle, Line, Path, Svg } from 'react-native-svg'
import { easeOut, useMotion } from '#/core/ui/motion'
import { useReduceMotion } from '#/core/ui/systemSettings'
import { CurveArea } from '#/market-data/Sparkline'
import { curveThrough } from './curveRules'
import { cc, tint } from './palette'

const SIDE = 2
/**
 * One more than the radius of the marker's outer circle, so a last value at the very top or bottom
 * isn't cut off.
 */
const EDGE = 8
/** Room beside the picture for the half of the end marker that lies beyond its edge. */
const OUTSIDE = 8

/** The equity curve of a backtest, as wide as there is room. A line sweeps once across each new series. */
export function EquityCurve({ data, height = 150 }: { data: readonly number[]; height?: number }) {
  // Zero until the first layout. `curveThrough` gives undefined for a width below 2, so the first
  // render is an empty view that already has its full height.
  const [width, setWidth] = useState(0)
  const still = useReduceMotion()
  const curve = useMemo(
    () => curveThrough(data, { width, height, side: SIDE, edge: EDGE }),
    [data, width, height],
  )
  const color = curve?.isUp ? cc.lime : cc.red
  const across = { x1: SIDE, x2: width - SIDE }
  return (
    <View aria-hidden onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={{ height }}>
      {curve && (
        <Svg
          width={width + 2 * OUTSIDE}
          height={height}
          viewBox={`${-OUTSIDE} 0 ${width + 2 * OUTSIDE} ${height}`}
          style={styles.picture}
        >
          {[0.25, 0.5, 0.75].map((share) => {
            // Shares of the span that the curve uses: at a height of 150 the lines lie at 41.5, 75
            // and 108.5.
            const y = EDGE + (height - 2 * EDGE) * share
            return <Line key={share} {...across} y1={y} y2={y} stroke={cc.text} strokeOpacity={0.05} />
          })}
          <Line
            {...across}
            y1={curve.firstY}
            y2={curve.firstY}
            stroke={cc.faint}
            strokeWidth={1}
            strokeDasharray="3 4"
          />
          <CurveArea path={curve.area} color={color} height={height} strength={0.22} />
          <Path
            d={curve.line}
            fill="none"
            stroke={color}
            strokeWidth={2}
            strokeLinejoin="round"
            strokeLinecap="round"
          />
          <Circle cx={curve.last.x} cy={curve.last.y} r={7} fill={tint(color, 0x33)} />
          <Circle cx={curve.last.x} cy={curve.last.y} r={4} fill={color} />
        </Svg>
      )}
      {curve && !still && <ScanLine data={data} width={width} />}
    </View>
  )
}

function ScanLine({ data, width }: { data: readonly number[]; width: number }) {
  const run = useMotion(0)
  useEffect(() => {
    // Back to the left edge, as `run` may still stand at 1 after the last sweep.
    run.setValue(0)
    // The native driver can't animate `left`.
    const sweep = Animated.timing(run, { toValue: 1, duration: 900, easing: easeOut, useNativeDriver: false })
    sweep.start()
    return () => sweep.stop()
  }, [run, data])
  const left = run.interpolate({ inputRange: [0, 1], outputRange: [0, width] })
  // Fades over the last tenth, so nothing is left to see once the line rests at the right edge.
  const opacity = run.interpolate({ inputRange: [0, 0.9, 1], outputRange: [0.5, 0.5, 0] })
  return <Animated.View style={[styles.scan, { left, opacity }]} />
}

const styles = StyleSheet.create({
  picture: { marginHorizontal: -OUTSIDE },
  scan: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    width: 1.5,
    backgroundColor: cc.lime,
    pointerEvents: 'none',
  },
})
