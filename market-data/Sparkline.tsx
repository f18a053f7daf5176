import { memo } from 'react'
import { View } from 'react-native'
import { Curve } from '#/core/platform/Curve'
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

export const Sparkline = memo(function Sparkline({ data, width = 64, height = 28, up }: SparklineProps) {
  const path = sparklinePath(data, width, height, up)
  if (!path) return <View style={{ width, height }} />
  const color = path.rising ? colors.green : colors.red
  return <Curve width={width} height={height} color={color} line={path.line} area={path.fill} />
})
