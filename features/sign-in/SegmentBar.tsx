import { StyleSheet, View } from 'react-native'
import { colors, radius } from '#/core/theme/theme'

/** How far a password has got: the first `filled` of `count` segments in a colour. The words beside it say the same. */
export function SegmentBar({ count, filled, color }: { count: number; filled: number; color: string }) {
  return (
    <View aria-hidden style={styles.bar}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={[styles.segment, index < filled && { backgroundColor: color }]} />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 4 },
  segment: { flex: 1, height: 4, borderRadius: radius.full, backgroundColor: colors.border },
})
