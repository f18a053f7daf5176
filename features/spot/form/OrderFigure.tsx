import { StyleSheet, View } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { Label, Num } from '#/core/ui/text'
import { usePair } from '#/market-data/spotPrices'

/** One line of an order form's figures. */
export function Figure({ label, value }: { label: string; value: string }) {
  return (
    <View style={styles.figure}>
      <Label style={styles.small}>{label}</Label>
      <Num fits size={11} weight="500" style={styles.value}>
        {value}
      </Num>
    </View>
  )
}

/** The same, worked out anew with the market, and drawn again only when its text changes. */
export function LiveFigure(props: { symbol: string; label: string; read: (lastPrice: number) => string }) {
  const value = usePair(props.symbol, (pair) => props.read(pair.close)) ?? props.read(0)
  return <Figure label={props.label} value={value} />
}

const styles = StyleSheet.create({
  // Where both don't fit on one line the value gets its own: none of its digits may be cut off.
  figure: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.sm },
  small: { fontSize: 11 },
  value: { flexShrink: 1, marginStart: 'auto', textAlign: 'right' },
})
