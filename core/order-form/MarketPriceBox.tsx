import { StyleSheet, View } from 'react-native'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Label, Num } from '#/core/ui/text'

/** The market's price, in the place where a limit order has its price field. */
export const MarketPriceBox = ({ label, price }: { label: string; price: string }) => (
  <View style={styles.box}>
    <Label style={styles.caption}>{label}</Label>
    <Num fits size={13}>
      {price}
    </Num>
  </View>
)

const styles = StyleSheet.create({
  box: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
  },
  caption: { fontSize: 9, lineHeight: 12, color: colors.textMuted },
})
