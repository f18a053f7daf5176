/*
 * Asks the user to confirm a cash-out and shows the sum that comes back. It keeps no state: the
 * card held by useCashOut opens it, and submitting runs the refund for that same card. A success
 * clears the card, which closes the dialog, while a failure leaves it open for another try.
 */
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { Form } from '#/core/inputs/Form'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import type { CashOutForm } from './useCashOut'

export function CashOutDialog({ form }: { form: CashOutForm }) {
  const { t } = useTranslation()
  // Undefined while nothing is asked, which is why the row with the sum is drawn conditionally.
  const { card } = form
  return (
    <DialogCard
      visible={card !== undefined}
      onClose={form.cancel}
      title={t('giftCards.myCards.cashOutTitle')}
    >
      <Form
        of={form}
        button={t('earn.giftCards.myCards.cashOut')}
        onSubmit={form.doRefund}
        onCancel={form.cancel}
      >
        <Body style={styles.text}>{t('giftCards.myCards.cashOutDesc')}</Body>
        {card && (
          <Row between style={styles.row}>
            <Label>{t('earn.giftCards.myCards.refundAmount')}</Label>
            <Num fits tone="up" size={16} style={styles.shrinks}>
              +{fmtAmount(card.amount)} {card.coin}
            </Num>
          </Row>
        )}
      </Form>
    </DialogCard>
  )
}

const styles = StyleSheet.create({
  text: { lineHeight: 20 },
  row: { gap: spacing.md },
  shrinks: { flexShrink: 1 },
})
