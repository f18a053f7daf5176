/*
 * Draws a percentage as a coloured ring with the rounded number in the middle, from two circles: a
 * full grey track and a dashed arc over it.
 */
import { StyleSheet, View } from 'react-native'
import { Circle, Svg } from 'react-native-svg'
import { colors } from '#/core/theme/theme'
import { Num } from '#/core/ui/text'

const SIZE = 88
const LINE = 7
/**
 * A stroke lies half on each side of its path: 40.5 plus 3.5 just reaches the edge at 44.
 */
const RADIUS = (SIZE - LINE) / 2
const LENGTH = 2 * Math.PI * RADIUS
const circle = { cx: SIZE / 2, cy: SIZE / 2, r: RADIUS, strokeWidth: LINE }

/** Fills clockwise from the top. */
export function ProgressRing({ percent }: { percent: number }) {
  // Kept within 0 and 1. At 50 percent the dash is about 127 of 254 long; at 0 the arc is left
  // out, since its round cap would still show as a dot.
  const part = Math.min(100, Math.max(0, percent)) / 100
  const color = part === 1 ? colors.green : part >= 0.6 ? colors.gold : colors.red
  return (
    <View style={styles.ring}>
      <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${SIZE} ${SIZE}`} fill="none">
        <Circle {...circle} stroke={colors.border} />
        {part > 0 && (
          <Circle
            {...circle}
            stroke={color}
            strokeLinecap="round"
            strokeDasharray={`${LENGTH * part} ${LENGTH}`}
            transform={`rotate(-90 ${SIZE / 2} ${SIZE / 2})`}
          />
        )}
      </Svg>
      <View style={styles.middle}>
        <Num size={18} weight="700">
          {Math.round(part * 100)}%
        </Num>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  ring: { width: SIZE, height: SIZE },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
})
