/*
 * Draws one offer of the market as a card: the merchant, the price, the limits and what is left,
 * then the ways to pay and the trade button. The row keeps no state; presses go back to the parent
 * with the whole ad, through `onView` for the details and `onTrade` for a trade. `AdRow` prepares
 * the texts once and uses them both on the card and in the label for screen readers, and
 * `Merchant` draws the line about the trader.
 */
import { StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { tintOf } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { marketPayLabel } from '#/features/p2p/payment-methods/paymentTypes'
import { MerchantBadge } from '#/features/p2p/trader/MerchantBadge'
import { shareOf, wholePercent } from '#/features/p2p/trader/traderFigures'
import type { MarketAd } from './marketAds'

/**
 * Background colours for avatars; `tintOf` picks one of them from the merchant's name.
 */
export const AVATAR_TINTS = [colors.green, colors.gold, colors.blue, colors.purple]
/**
 * Ways to pay shown by name; the rest become one pill with their number.
 */
const MOST_PILLS = 3

interface AdRowProps {
  ad: MarketAd
  /**
   * Put directly before each sum, so any space between them must be part of it.
   */
  fiatSymbol: string
  onView: (ad: MarketAd) => void
  onTrade: (ad: MarketAd) => void
}

export function AdRow({ ad, fiatSymbol, onView, onTrade }: AdRowProps) {
  const { t } = useTranslation()
  const { coin, merchantName, isForBuyers, paymentMethods } = ad
  const money = (sum: number) => fiatSymbol + fmtAmount(sum, 2)
  // Worded from the side of the person reading: an ad for buyers says buy, and its button has the
  // primary colour; any other says sell, in the danger colour.
  const action = t(isForBuyers ? 'p2p.postAd.buyCoin' : 'p2p.postAd.sellCoin', { coin })
  // A price of zero or less shows as a dash, so that a missing price doesn't read as a free offer.
  const price = ad.price > 0 ? fiatSymbol + fmtExactPrice(ad.price) : '—'
  const limits = `${t('p2p.orderNew.limits')} ${money(ad.minAmount)} – ${money(ad.maxAmount)}`
  const available = `${t('p2p.orderNew.availableShort')} ${fmtSpendable(ad.surplus, 4)} ${coin}`
  // The outer press area is hidden from screen readers and from the tab order, because the inner
  // one offers the same action with a label. The innermost pressable takes a touch, so the trade
  // button doesn't open the details as well. With five ways to pay there are three pills and '+2';
  // with three there is no extra pill. The index in the key keeps two equal codes apart.
  return (
    // A press beside the words opens the ad, too.
    <PressableRow accessible={false} tabIndex={-1} onPress={() => onView(ad)} style={styles.entry}>
      <Card style={styles.card}>
        <PressableRow
          role="button"
          // With a label, screen readers skip the texts inside, so it repeats the main ones.
          aria-label={`${t('p2p.home.viewDetails')}: ${[merchantName, price, limits, available].join(', ')}`}
          onPress={() => onView(ad)}
          style={styles.offer}
        >
          <Merchant ad={ad} />
          <Num fits size={20} weight="700">
            {price}
          </Num>
          <View style={styles.terms}>
            <Label>{limits}</Label>
            <Label>{available}</Label>
          </View>
        </PressableRow>
        <Row style={styles.bottom}>
          <Row style={styles.pills}>
            {paymentMethods.slice(0, MOST_PILLS).map((code, index) => (
              <Pill key={`${index} ${code}`} text={marketPayLabel(code)} />
            ))}
            {paymentMethods.length > MOST_PILLS && <Pill text={`+${paymentMethods.length - MOST_PILLS}`} />}
          </Row>
          <Button
            size="sm"
            variant={isForBuyers ? 'primary' : 'danger'}
            title={action}
            label={`${action}: ${merchantName}`}
            onPress={() => onTrade(ad)}
          />
        </Row>
      </Card>
    </PressableRow>
  )
}

/**
 * The line about the trader inside the pressable offer. It has no press of its own; the arrow only
 * hints at the one around it.
 */
function Merchant({ ad }: { ad: MarketAd }) {
  const { t } = useTranslation()
  const { merchantName, totalTrades, completionRate } = ad
  // No share to work out counts as 0, and a share of 0 isn't shown, so a trader without feedback
  // gets no thumb at all.
  const share = shareOf(ad.positiveFeedback, ad.negativeFeedback) ?? 0
  // Either figure above zero is enough for the statistics. Only with both at zero does a plain
  // word for a trader take their place, rather than a discouraging row of zeros.
  const stats =
    totalTrades > 0 || completionRate > 0
      ? t('p2p.ad.stats', { trades: totalTrades, rate: `${wholePercent(completionRate)}%` })
      : t('p2p.myOrders.trader')
  // The dot is always drawn, in the muted colour, and `online` comes later in the style list to
  // turn it green.
  return (
    <Row style={styles.merchant}>
      <View>
        <TraderAvatar
          avatar={ad.avatar}
          nickname={merchantName}
          size={34}
          style={{ backgroundColor: tintOf(merchantName, AVATAR_TINTS) }}
          textStyle={styles.letter}
        />
        <View style={[styles.dot, ad.online && styles.online]} />
      </View>
      <View style={styles.who}>
        <Row style={styles.nameLine}>
          <Body numberOfLines={1} style={styles.name}>
            {merchantName}
          </Body>
          <MerchantBadge fields={ad.badges} maxOverlays={2} />
        </Row>
        <Label numberOfLines={2}>
          {stats}
          {share > 0 && ` · 👍 ${share}%`}
        </Label>
      </View>
      <Label style={styles.arrow}>›</Label>
    </Row>
  )
}

/**
 * `who` takes the width that is left and, with `minWidth` 0, may become narrower than its text, so
 * a long name is cut off and doesn't push the arrow out of the card. The dot's border has the
 * card's colour, which sets it off from the avatar it overlaps.
 */
const styles = StyleSheet.create({
  entry: { marginHorizontal: spacing.lg, marginBottom: spacing.md },
  card: { gap: spacing.md },
  offer: { gap: spacing.sm },
  merchant: { gap: spacing.md },
  letter: { color: colors.black, fontSize: 15, fontFamily: type.sansBold },
  dot: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 11,
    height: 11,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.textMuted,
  },
  online: { backgroundColor: colors.green },
  who: { flex: 1, minWidth: 0, gap: 2 },
  nameLine: { gap: 6 },
  name: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
  arrow: { fontSize: 18 },
  terms: { gap: 3 },
  bottom: { gap: spacing.md },
  pills: { flex: 1, flexWrap: 'wrap', gap: 6 },
})
