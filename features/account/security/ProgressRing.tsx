import { StyleSheet, View } from 'react-native'
import { Circle, Svg } from 'react-native-svg'
import { colors } from '#/core/theme/theme'
import { Num } from '#/core/ui/text'

interface ProgressRingProps {
  percent: number
  size?: number
  lineWidth?: number
}

/** Fills clockwise from the top. */
export function ProgressRing({ percent, size = 88, lineWidth = 7 }: ProgressRingProps) {
  const part = Math.min(100, Math.max(0, percent)) / 100
  const radius = (size - lineWidth) / 2
  const length = 2 * Math.PI * radius
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth: lineWidth }
  const color = part === 1 ? colors.green : part >= 0.6 ? colors.gold : colors.red
  return (
    <View style={{ width: size, height: size }}>
      <Svg width={size} height={size} viewBox={`0 0 ${size} ${size}`} fill="none">
        <Circle {...circle} stroke={colors.border} />
        {part > 0 && (
          <Circle
            {...circle}
            stroke={color}
            strokeLinecap="round"
            strokeDasharray={`${length * part} ${length}`}
            transform={`rotate(-90 ${size / 2} ${size / 2})`}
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
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
})
