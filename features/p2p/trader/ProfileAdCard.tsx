/*
 * Shows one of a trader's ads in a profile: its side, price, amount left and order limits.
 * Pressing anywhere on the card opens the ad by its `reference`.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Label, Num, Pill } from '#/core/ui/text'
import { useAdPriceText } from '#/features/p2p/market/adPrice'
import type { ProfileAd } from './traderRecord'

export function ProfileAdCard({ ad }: { ad: ProfileAd }) {
  const { t } = useTranslation()
  const priceText = useAdPriceText()
  // An undefined `floatRatio` marks a fixed price, which is written out exactly with the fiat code
  // in a smaller label after it. With a ratio, even 0, `priceText` writes the whole price from the
  // ad, so no code is added here.
  const { reference, isForBuyers, coin, fiat, price, floatRatio, surplus, minAmount, maxAmount } = ad
  return (
    <PressableRow role="button" onPress={() => router.push(`/p2p/ad/${reference}`)}>
      <Card style={styles.card}>
        <Row between style={styles.line}>
          <Pill text={t(isForBuyers ? 'p2p.buy' : 'p2p.sell')} tone={isForBuyers ? 'up' : 'down'} />
          <Num size={16} weight="700">
            {floatRatio === undefined ? fmtExactPrice(price) : priceText(ad)}
            {floatRatio === undefined && <Label> {fiat}</Label>}
          </Num>
        </Row>
        <Row between style={[styles.line, styles.wraps]}>
          <Label>
            {t('p2p.orderNew.availableShort')} {fmtSpendable(surplus, 4)} {coin}
          </Label>
          <Label>
            {fmtAmount(minAmount, 2)} – {fmtAmount(maxAmount, 2)} {fiat}
          </Label>
        </Row>
      </Card>
    </PressableRow>
  )
}

/**
 * The second line may wrap, because the amount and the limits can be too long to stand side by
 * side.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  line: { gap: spacing.md },
  wraps: { flexWrap: 'wrap' },
})
