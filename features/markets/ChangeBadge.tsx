/*
 * Draws a pair's change as a coloured badge, where the formatted text itself decides the colour.
 */
import { StyleSheet, type TextStyle } from 'react-native'
import { fmtPct } from '#/core/format/numbers'
import { colors, font, radius, type } from '#/core/theme/theme'
import { Figure } from '#/core/ui/text'
import { usePair } from '#/market-data/spotPrices'

/** A pair's change over 24 hours at the end of its row. */
export function ChangeBadge({ symbol }: { symbol: string }) {
  // `chg` is a fraction: -0.025 goes to the formatter as -2.5. Without a value the text is "--".
  const change = usePair(symbol, (pair) => fmtPct(pair.chg * 100)) ?? '--'
  // "--" must be tested first, since it starts with a minus too and would turn red. Zero without a
  // minus counts as rising.
  const look = change === '--' ? styles.unknown : change.startsWith('-') ? styles.falling : styles.rising
  return (
    <Figure fits style={look}>
      {change}
    </Figure>
  )
}

const badge: TextStyle = {
  width: 58,
  paddingVertical: 6,
  borderRadius: radius.sm,
  color: colors.onBrand,
  fontSize: 12,
  fontFamily: type.tradingMonoBold,
  textAlign: 'center',
  ...font.mono,
}
const styles = StyleSheet.create({
  rising: { ...badge, backgroundColor: colors.green },
  falling: { ...badge, backgroundColor: colors.red },
  unknown: { ...badge, backgroundColor: colors.muted, color: colors.textSecondary },
})
