/*
 * Draws a small price line with a fading area below it. `sparklinePath` turns the figures into one
 * path for the line, one for the area, and a direction that picks green or red. The area is a
 * component of its own, so other charts can use it too.
 */
import { memo, useId } from 'react'
import { Defs, LinearGradient, Path, Stop, Svg } from 'react-native-svg'
import { colors } from '#/core/theme/theme'
import { sparklinePath } from './sparklinePath'

interface SparklineProps {
  /** Oldest first. */
  data?: readonly number[] | undefined
  width?: number
  height?: number
  /** Sets the colour; without it the series decides. */
  up?: boolean | undefined
}

/**
 * Memoised on its props, so changed figures have to come as a new array: one altered in place
 * would not be redrawn.
 */
export const Sparkline = memo(function Sparkline({ data, width = 64, height = 28, up }: SparklineProps) {
  // Without a path the drawing stays empty but keeps its size, so the layout around it doesn't
  // move.
  const path = sparklinePath(data, width, height, up)
  const color = path?.rising ? colors.green : colors.red
  return (
    <Svg width={width} height={height}>
      {path && (
        <>
          <CurveArea path={path.fill} color={color} height={height} strength={0.22} />
          <Path
            d={path.line}
            fill="none"
            stroke={color}
            strokeWidth={1.5}
            strokeLinejoin="round"
            strokeLinecap="round"
          />
        </>
      )}
    </Svg>
  )
})

interface CurveAreaProps {
  path: string
  color: string
  /**
   * Height of the whole drawing, not of the path, as the gradient is measured in the drawing's
   * units. With strength 0.22 and height 28, the opacity at y 14 is 0.11.
   */
  height: number
  strength: number
}

/** The area below a line, fading downwards. */
export function CurveArea({ path, color, height, strength }: CurveAreaProps) {
  // In a browser, all SVGs of a page share their ids.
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
