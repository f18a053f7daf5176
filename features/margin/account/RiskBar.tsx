/*
 * Draws an account's margin ratio as a marker on a bar of coloured zones, with the limits written
 * underneath. riskScale places zones and marker in percent of the width, and limitsOf supplies the
 * numbers for the captions. Both are given the same pair, so the drawing and the text have to be
 * kept on the same limits.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import type { MarginPair } from '#/features/margin/rules/records'
import { limitsOf, RISK_SAFE_RATIO, riskScale } from '#/features/margin/rules/risk'

/**
 * Matched by index with the zones from riskScale, so adding or reordering zones there needs the
 * same change here. A fifth zone would get no colour.
 */
const zoneColors = ['rgba(245, 71, 93, 0.45)', 'rgba(245, 71, 93, 0.2)', colors.goldMuted, colors.greenMuted]

interface RiskBarProps {
  /** False while nobody knows where the account stands. */
  known: boolean
  /**
   * Also undefined before the account is read, which is why known, and not this, decides whether
   * the marker is drawn.
   */
  ratio: number | undefined
  pair: MarginPair | undefined
}

/** How far an account is from liquidation. */
export function RiskBar({ known, ratio, pair }: RiskBarProps) {
  const { t } = useTranslation()
  const { zones, marker } = riskScale(ratio, pair)
  const { liquidation, call } = limitsOf(pair)
  // Two decimals throughout, so a limit of 1.1 reads "1.10×". The first two limits depend on the
  // pair; the safe one is a constant. The text also serves as the React key below.
  const ticks = [
    { text: `${t('trading.orders.mobile.liq')} ${liquidation.toFixed(2)}×`, color: colors.red },
    { text: `${t('margin.warning')} ${call.toFixed(2)}×`, color: colors.gold },
    { text: `${t('markets.margin.safe')} ${RISK_SAFE_RATIO.toFixed(2)}×+`, color: colors.green },
  ]
  // A zone with start 25 and width 25 covers the second quarter of the bar. The marker comes after
  // the zones so that it is painted over them. Using start instead of left lets the scale mirror
  // in right-to-left layouts.
  return (
    <View style={styles.scale}>
      <View style={styles.bar}>
        {zones.map(({ start, width }, index) => (
          <View
            key={index}
            style={[
              styles.zone,
              { start: `${start}%`, width: `${width}%`, backgroundColor: zoneColors[index] },
            ]}
          />
        ))}
        {known && <View testID="risk-marker" style={[styles.marker, { start: `${marker}%` }]} />}
      </View>
      <View style={styles.ticks}>
        {ticks.map(({ text, color }) => (
          <Text key={text} tight style={[styles.tick, { color }]}>
            ● {text}
          </Text>
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  scale: { gap: 6 },
  bar: { height: 6, overflow: 'hidden', borderRadius: 3, backgroundColor: colors.muted },
  zone: { position: 'absolute', top: 0, bottom: 0 },
  marker: { position: 'absolute', top: 0, bottom: 0, width: 2, backgroundColor: colors.text },
  ticks: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 6 },
  tick: { ...font.mono, fontFamily: type.displayMedium, fontSize: 10 },
})
