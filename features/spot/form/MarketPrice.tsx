import { StyleSheet, View } from 'react-native'
import { fmtPrice } from '#/core/format/numbers'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Label, Num } from '#/core/ui/text'
import { usePair } from '#/market-data/spotPrices'

/** Stands where a limit order has its price. */
export function MarketPrice({ symbol, label }: { symbol: string; label: string }) {
  const quote = symbol.split('/')[1] ?? ''
  const price =
    usePair(symbol, (pair) => (pair.close > 0 ? `${fmtPrice(pair.close)} ${quote}` : '--')) ?? '--'
  return (
    <View style={styles.box}>
      <Label style={styles.caption}>{label}</Label>
      <Num fits size={13}>
        {price}
      </Num>
    </View>
  )
}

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
