import { StyleSheet, View } from 'react-native'
import { colors, radius } from '#/core/theme/theme'

/** A picture alone, hidden from screen readers: what it draws has to stand beside it in figures. */
export function ProgressBar({ percent, full = false }: { percent: number; full?: boolean }) {
  return (
    <View aria-hidden style={styles.track}>
      <View style={[styles.bar, full && styles.full, { width: `${percent}%` }]} />
    </View>
  )
}

const styles = StyleSheet.create({
  track: { height: 4, overflow: 'hidden', borderRadius: radius.full, backgroundColor: colors.muted },
  bar: { height: 4, borderRadius: radius.full, backgroundColor: colors.green },
  full: { backgroundColor: colors.red },
})
