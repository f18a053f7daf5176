/*
 * Draws a ring out of two equal circles, a full one as the track and a dashed one as the progress
 * over it, with an icon laid in the middle.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Circle, Svg } from 'react-native-svg'
import type { IconProps } from '#/core/icons/icons'
import { colors } from '#/core/theme/theme'

interface ProgressRingProps {
  percent: number
  color: string
  Glyph: (props: IconProps) => ReactNode
}

const SIZE = 46
const LINE = 4
/**
 * A stroke lies half on each side of its path, so the radius is 21 and the outer edge reaches 23,
 * just inside the box of 46.
 */
const RADIUS = (SIZE - LINE) / 2
/**
 * The dash is this length, about 132, times the percentage: 25 gives about 33, a quarter turn. At
 * 0 the arc is left out, since its round ends could still paint a dot.
 */
const LENGTH = 2 * Math.PI * RADIUS
const circle = { cx: SIZE / 2, cy: SIZE / 2, r: RADIUS, strokeWidth: LINE }

/** Shows progress clockwise from the top, around the icon of a task. */
export const ProgressRing = ({ percent, color, Glyph }: ProgressRingProps) => (
  <View aria-hidden style={styles.ring}>
    <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${SIZE} ${SIZE}`} fill="none">
      <Circle {...circle} stroke={colors.surface} />
      {percent > 0 && (
        <Circle
          {...circle}
          stroke={color}
          strokeLinecap="round"
          strokeDasharray={`${(LENGTH * percent) / 100} ${LENGTH}`}
          transform={`rotate(-90 ${SIZE / 2} ${SIZE / 2})`}
        />
      )}
    </Svg>
    <View style={styles.middle}>
      <Glyph size={SIZE * 0.46} color={color} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  ring: { width: SIZE, height: SIZE },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
})
