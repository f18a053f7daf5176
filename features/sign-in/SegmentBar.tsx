import { StyleSheet, View } from 'react-native'
import { colors, radius } from '#/core/theme/theme'

/** Shows how good a password is, or how far the user has come. Screen readers have the text beside it. */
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
