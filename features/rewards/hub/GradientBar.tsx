import { LinearGradient } from 'expo-linear-gradient'
import { StyleSheet, View } from 'react-native'
import { colors, radius } from '#/core/theme/theme'

interface GradientBarProps {
  percent: number
  /** The colours of the bar, from its start to its end. */
  inks: readonly [string, string, ...string[]]
}

/** Hidden from screen readers: the figures beside it say the same. */
export const GradientBar = ({ percent, inks }: GradientBarProps) => (
  <View aria-hidden style={styles.track}>
    <LinearGradient
      colors={inks}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 0 }}
      style={[styles.bar, { width: `${percent}%` }]}
    />
  </View>
)

const styles = StyleSheet.create({
  track: { height: 8, overflow: 'hidden', borderRadius: radius.full, backgroundColor: colors.surface },
  bar: { height: 8, borderRadius: radius.full },
})
