/*
 * Draws one sent card with its state, sum, date, recipient and, where the rules allow it, its
 * masked key. Drafts also get buttons to share the card or cash it out. Both actions run in forms
 * that the whole list shares, so before one starts, the other form's last outcome is cleared.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Label, Num, Pill, type NumTone } from '#/core/ui/text'
import { styleOf } from '#/features/gift-cards/giftCardDesigns'
import { GiftCardPreview } from '#/features/gift-cards/GiftCardPreview'
import type { SentGiftCard } from '#/features/gift-cards/giftCardRecords'
import { isDraft, sentState, showsSecret, type SentState } from '#/features/gift-cards/giftCardRules'
import { MaskedSecret } from '#/features/gift-cards/MaskedSecret'
import type { CashOutForm } from './useCashOut'
import type { ShareForm } from './useShareCard'

/**
 * Typed by SentState, so a state added to the rules won't compile until it has a label and a tone
 * here.
 */
const states: Record<SentState, { key: TextKey; tone: NumTone }> = {
  claimed: { key: 'giftCards.claimed', tone: 'up' },
  refunded: { key: 'earn.redeem.refunded', tone: 'purple' },
  expired: { key: 'earn.redeem.expired', tone: 'down' },
  shared: { key: 'earn.giftCards.myCards.statusShared', tone: 'gold' },
  draft: { key: 'earn.giftCards.myCards.statusDraft', tone: 'gold' },
}

interface SentCardProps {
  card: SentGiftCard
  /**
   * One form serves all cards in the list, so its `busy` shows on the share button of every draft,
   * not just the one pressed.
   */
  sharing: ShareForm
  cashOut: CashOutForm
}

export function SentCard({ card, sharing, cashOut }: SentCardProps) {
  const { t } = useTranslation()
  const { coin, amount, recipientEmail } = card
  // The pill follows sentState, but the buttons below follow the raw status. A draft with
  // `isShared` set therefore reads as shared and still offers both actions.
  const { key, tone } = states[sentState(card)]
  // Shown as the card's sum and also worked into the buttons' labels, which would otherwise be the
  // same for every draft in the list.
  const sum = `${fmtAmount(amount)} ${coin}`
  return (
    <Card style={styles.card}>
      <GiftCardPreview size="small" design={styleOf(card.style, 'custom')} coin={coin} amount={amount} />
      <Row between style={styles.row}>
        <Num fits tone="gold" size={16} style={styles.shrinks}>
          {sum}
        </Num>
        <Pill tone={tone} text={t(key)} style={styles.pill} />
      </Row>
      <Row between style={styles.row}>
        <Label>{writeDay(card.createdAt)}</Label>
        {recipientEmail !== '' && (
          <Label numberOfLines={1} style={styles.recipient}>
            → {recipientEmail}
          </Label>
        )}
      </Row>
      {showsSecret(card) && (
        <View>
          <Label>{t('giftCards.myCards.secretKey')}</Label>
          <MaskedSecret secret={card.secretKey} />
        </View>
      )}
      {isDraft(card) && (
        <Row style={styles.row}>
          <Button
            size="sm"
            title={t('earn.giftCards.myCards.share')}
            label={ofSubject(t('earn.giftCards.myCards.share'), sum, t)}
            loading={sharing.busy}
            onPress={() => {
              // MyCards falls back to the cash-out's outcome when sharing has none, so an old
              // message left here would stay in sight while the share is under way.
              cashOut.clear()
              sharing.shareCard(card)
            }}
            style={styles.button}
          />
          <Button
            size="sm"
            variant="outline"
            title={t('earn.giftCards.myCards.cashOut')}
            label={ofSubject(t('earn.giftCards.myCards.cashOut'), sum, t)}
            disabled={cashOut.busy}
            onPress={() => {
              // The list has one place for the outcomes of sharing and of cashing out.
              sharing.clear()
              // Sends nothing yet: it remembers the card, which opens CashOutDialog, and the
              // refund starts when that is submitted.
              cashOut.ask(card)
            }}
            style={styles.button}
          />
        </Row>
      )}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  row: { gap: spacing.md },
  shrinks: { flexShrink: 1 },
  pill: { alignSelf: 'center', borderRadius: radius.full },
  recipient: { maxWidth: '60%' },
  button: { flex: 1 },
})
