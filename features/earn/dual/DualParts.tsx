/*
 * Small pieces shared by the dual cards: a pair of overlapping logos, a pill for the direction,
 * and a labelled figure. They only draw what they are given.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Label, Num, Pill, type NumTone } from '#/core/ui/text'
import type { DualProduct } from './dualRecords'

/** The coin that goes in, and beside it the one that may come out. */
export function CoinPair({
  investCoin,
  altCoin,
  size,
}: Pick<DualProduct, 'investCoin' | 'altCoin'> & { size: number }) {
  // The second logo slides over a third of the first: at size 30 it moves back by 10. Its border
  // has the colour of the card and looks like a gap between the two.
  return (
    <View style={styles.pair}>
      <CoinLogo coin={investCoin} size={size} />
      <View style={[styles.second, { marginStart: -size / 3, borderRadius: size }]}>
        <CoinLogo coin={altCoin} size={size} />
      </View>
    </View>
  )
}

export function DirectionPill({ sellsHigh }: { sellsHigh: boolean }) {
  const { t } = useTranslation()
  return sellsHigh ? <Pill tone="up" text={t('dual.sellHigh')} /> : <Pill text={t('dual.buyLow')} />
}

interface FigureProps {
  label: string
  value: string
  tone?: NumTone
}

export function DualFigure({ label, value, tone }: FigureProps) {
  return (
    <View style={styles.figure}>
      <Label>{label}</Label>
      <Num size={13} tone={tone}>
        {value}
      </Num>
    </View>
  )
}

/**
 * A basis of 30% fits three figures in a row with space for gaps. The vertical margin of -2
 * offsets the border.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row' },
  second: { borderWidth: 2, borderColor: colors.card, marginVertical: -2 },
  figure: { flexGrow: 1, flexBasis: '30%', gap: 3 },
})
