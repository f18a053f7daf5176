import { StyleSheet, View } from 'react-native'
import { colors } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'

/** Only the picture: the pressable around it has the role and the label. */
export function TickBox({ ticked }: { ticked: boolean }) {
  return (
    <View aria-hidden style={[styles.box, ticked && styles.ticked]}>
      {ticked && (
        <Text fixed style={styles.tick}>
          ✓
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: colors.textMuted,
  },
  ticked: { backgroundColor: colors.green, borderColor: colors.green },
  tick: { color: colors.onBrand, fontSize: 13, lineHeight: 17, fontWeight: '700' },
})
