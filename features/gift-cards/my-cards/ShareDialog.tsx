/*
 * Collects the step-up codes for sharing a gift card and submits them with it. The form from
 * useShareCard holds both the card and the codes; a card being set is what opens the dialog.
 */
import { Form } from '#/core/inputs/Form'
import { DialogCard } from '#/core/overlays/DialogCard'
import { OutflowStepUpFields } from '#/core/step-up/OutflowStepUpFields'
import { useTranslation } from '#/core/texts/i18n'
import { Num } from '#/core/ui/text'
import type { ShareForm } from './useShareCard'

/** Asks for the codes that sharing a card needs. */
export function ShareDialog({ form }: { form: ShareForm }) {
  const { t } = useTranslation()
  // Submitting calls the same `shareCard` as the button on the card, and stays disabled until
  // `stepUp` reports that it is ready.
  const { card, stepUp } = form
  return (
    <DialogCard
      visible={card !== undefined}
      onClose={form.cancel}
      title={t('earn.giftCards.myCards.share')}
      mark={
        card && (
          <Num tone="gold">
            {card.amount} {card.coin}
          </Num>
        )
      }
    >
      <Form
        of={form}
        button={t('earn.giftCards.myCards.share')}
        disabled={!stepUp.ready()}
        onSubmit={() => card && form.shareCard(card)}
        onCancel={form.cancel}
      >
        <OutflowStepUpFields su={stepUp} testPrefix="giftcard-share" />
      </Form>
    </DialogCard>
  )
}
