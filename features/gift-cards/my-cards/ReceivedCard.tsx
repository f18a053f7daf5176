/*
 * Draws one received card: its preview, sum, sender and state. Whether it was claimed decides the
 * rest: a claimed card shows the day of the claim, an unclaimed one a waiting text and a button.
 * The button hands the secret key to the caller, which does the claiming.
 */
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Label, Num, Pill } from '#/core/ui/text'
import { styleOf } from '#/features/gift-cards/giftCardDesigns'
import { GiftCardPreview } from '#/features/gift-cards/GiftCardPreview'
import type { ReceivedGiftCard } from '#/features/gift-cards/giftCardRecords'
import { senderName } from '#/features/gift-cards/giftCardRules'

interface ReceivedCardProps {
  card: ReceivedGiftCard
  /**
   * Called with the key of the card whose button was pressed; this component sends no request
   * itself.
   */
  onClaim: (secretKey: string) => void
}

export function ReceivedCard({ card, onClaim }: ReceivedCardProps) {
  const { t } = useTranslation()
  const { coin, claimed } = card
  // Formatted for reading, and used in the sum and on the button. The preview gets the unformatted
  // `card.amount` instead.
  const amount = fmtAmount(card.amount)
  // Names the exchange made up count as none: "User #12" gives undefined and is shown as
  // anonymous, while " Mira " is shown as "Mira".
  const name = senderName(card.senderNickname) ?? t('earn.giftCards.myCards.anonymous')
  return (
    <Card style={styles.card}>
      <GiftCardPreview
        size="small"
        design={styleOf(card.style, 'congrats')}
        coin={coin}
        amount={card.amount}
      />
      <Row between style={styles.row}>
        <Num fits tone="gold" size={16} style={styles.shrinks}>
          +{amount} {coin}
        </Num>
        <Pill
          tone={claimed ? 'up' : 'gold'}
          text={claimed ? t('giftCards.claimed') : t('common.pending')}
          style={styles.pill}
        />
      </Row>
      <Row between style={styles.row}>
        <Label numberOfLines={1} style={styles.shrinks}>
          {t('giftCards.myCards.from', { name })}
        </Label>
        <Label>{claimed ? writeDay(card.claimTime) : t('earn.giftCards.myCards.awaitingClaim')}</Label>
      </Row>
      {!claimed && (
        <Button
          size="sm"
          title={t('earn.redeem.claimAmount', { amount, coin })}
          onPress={() => onClaim(card.secretKey)}
        />
      )}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  row: { gap: spacing.md },
  shrinks: { flexShrink: 1 },
  pill: { alignSelf: 'center', borderRadius: radius.full },
})
