import { useId } from 'react'
import { View } from 'react-native'
import { Defs, LinearGradient, Path, Stop, Svg } from 'react-native-svg'
import { curveThrough } from './curveRules'
import { cc, ccToneColor, type CcTone } from './palette'

interface CcSparklineProps {
  data: readonly number[]
  width?: number
  height?: number
  /** Without one the series decides. */
  tone?: CcTone
}

export function CcSparkline({ data, width = 72, height = 30, tone }: CcSparklineProps) {
  const curve = curveThrough(data, { width, height, side: 2, edge: 2 })
  const color = tone ? ccToneColor(tone) : curve?.isUp ? cc.lime : cc.red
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

interface CurveAreaProps {
  path: string
  color: string
  height: number
  strength: number
}

/** What lies below a line, fading downwards. */
export function CurveArea({ path, color, height, strength }: CurveAreaProps) {
  // In a browser all drawings of a page share their names.
  const gradient = useId()
  return (
    <>
      <Defs>
        <LinearGradient id={gradient} gradientUnits="userSpaceOnUse" x1={0} y1={0} x2={0} y2={height}>
          <Stop offset={0} stopColor={color} stopOpacity={strength} />
          <Stop offset={1} stopColor={color} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Path d={path} fill={`url(#${gradient})`} />
    </>
  )
}
