import { DialogCard } from '#/core/overlays/DialogCard'
import { OutflowStepUpFields } from '#/core/step-up/OutflowStepUpFields'
import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'
import { Outcome } from '#/core/ui/states'
import { Num } from '#/core/ui/text'
import type { ShareForm } from './useShareCard'

/** Asks for the codes that let one card go. */
export function ShareDialog({ form }: { form: ShareForm }) {
  const { t } = useTranslation()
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
      <OutflowStepUpFields su={stepUp} testPrefix="giftcard-share" />
      <Outcome of={form} />
      <Button
        title={t('earn.giftCards.myCards.share')}
        loading={form.busy}
        disabled={!stepUp.ready()}
        onPress={() => card && form.share(card)}
      />
      <Button variant="outline" title={t('common.cancel')} onPress={form.cancel} />
    </DialogCard>
  )
}
