/*
 * Draws a ready-made line path over an area path, which is filled with a vertical gradient of the
 * same colour: 22% opaque at the top, clear at `height`.
 */
import { useId } from 'react'
import { Defs, LinearGradient, Path, Stop, Svg } from './svg'

interface CurveProps {
  width: number
  height: number
  color: string
  line: string
  /** The area under the line. */
  area: string
}

/** A small curve over ground that fades out downwards. */
export function Curve({ width, height, color, line, area }: CurveProps) {
  // The area finds its gradient by id, so each mounted curve needs one that no other has.
  const shade = useId()
  return (
    <Svg width={width} height={height}>
      <Defs>
        <LinearGradient id={shade} gradientUnits="userSpaceOnUse" x1={0} y1={0} x2={0} y2={height}>
          <Stop offset={0} stopColor={color} stopOpacity={0.22} />
          <Stop offset={1} stopColor={color} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Path d={area} fill={`url(#${shade})`} />
      <Path
        d={line}
        fill="none"
        stroke={color}
        strokeWidth={1.5}
        strokeLinejoin="round"
        strokeLinecap="round"
      />
    </Svg>
  )
}
