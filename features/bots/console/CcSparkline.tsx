/*
 * Draws a series of numbers as a small line over a shaded area, both taken from the one curve that
 * curveThrough works out, so they fit each other.
 */
import { View } from 'react-native'
import { Path, Svg } from 'react-native-svg'
import { CurveArea } from '#/market-data/Sparkline'
import { curveThrough } from './curveRules'
import { cc, ccToneColor, type CcTone } from './palette'

interface CcSparklineProps {
  data: readonly number[]
  width?: number
  height?: number
  /** When left out: red for a series that falls, else lime. */
  tone?: CcTone
}

export function CcSparkline({ data, width = 72, height = 30, tone }: CcSparklineProps) {
  const curve = curveThrough(data, { width, height, side: 2, edge: 2 })
  // A given tone wins over the direction of the series. Without a curve this yields red, but then
  // nothing is drawn.
  const color = tone ? ccToneColor(tone) : curve?.isUp ? cc.lime : cc.red
  // The box keeps its size even without a curve, so the layout around it doesn't jump.
  return (
    <View aria-hidden style={{ width, height }}>
      {curve && (
        <Svg width={width} height={height}>
          <CurveArea path={curve.area} color={color} height={height} strength={0.28} />
          <Path
            d={curve.line}
            fill="none"
            stroke={color}
            strokeWidth={1.6}
            strokeLinejoin="round"
            strokeLinecap="round"
          />
        </Svg>
      )}
    </View>
  )
}
