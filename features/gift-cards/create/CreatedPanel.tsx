import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { Outcome, SuccessBox } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { styleOf } from '#/features/gift-cards/giftCardDesigns'
import { GiftCardPreview } from '#/features/gift-cards/GiftCardPreview'
import { MaskedSecret } from '#/features/gift-cards/MaskedSecret'
import type { ShareForm } from '#/features/gift-cards/my-cards/useShareCard'
import type { CreatedGiftCard } from './useCreateCard'

interface CreatedPanelProps {
  card: CreatedGiftCard
  sharing: ShareForm
  onList: () => void
}

/** The card that was just made, with its key. Of several, it is one: the others are shared from their list. */
export function CreatedPanel({ card, sharing, onList }: CreatedPanelProps) {
  const { t } = useTranslation()
  const { coin, amount, quantity } = card
  return (
    <Card style={styles.panel}>
      <SuccessBox text={t('giftCards.create.createSuccess')} />
      <GiftCardPreview
        design={styleOf(card.style, 'custom')}
        coin={coin}
        amount={amount}
        message={card.message}
      />
      <View style={styles.secret}>
        <Label style={styles.centred}>{t('giftCards.create.secretKeyShare')}</Label>
        <View style={styles.frame}>
          <MaskedSecret size="lg" secret={card.secretKey} />
        </View>
      </View>
      <Button
        title={card.shared ? t('giftCards.myCards.shareAgain') : t('earn.giftCards.myCards.share')}
        loading={sharing.busy}
        onPress={() => (card.shared ? sharing.shareAgain(card) : sharing.shareCard(card))}
      />
      <Outcome of={sharing} />
      {quantity > 1 && (
        <Label style={styles.centred}>{t('giftCards.cardsCountFixed', { quantity, amount, coin })}</Label>
      )}
      <TextLink title={t('giftCards.create.viewAllInMyCards')} onPress={onList} style={styles.link} />
    </Card>
  )
}

const styles = StyleSheet.create({
  panel: { gap: spacing.md, borderWidth: 1, borderColor: colors.green },
  secret: { gap: 6 },
  centred: { textAlign: 'center' },
  frame: {
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  link: { alignSelf: 'center' },
})
