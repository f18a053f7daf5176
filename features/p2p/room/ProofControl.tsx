/*
 * Splits the upload of a payment picture into a hook that keeps its state and a button that
 * displays it. The page calls usePaymentProof and passes the result down through PayToCard to
 * ProofControl. A press runs the page's callback first and then the chooser of useProof.
 */
import { IconWithdraw } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'
import { SuccessBox } from '#/core/ui/states'
import { notifySuccess } from '#/core/ui/toast'
import { useProof } from '#/features/p2p/appeals/useProof'
import type { P2POrder } from './orderRecord'

export type PaymentProof = ReturnType<typeof usePaymentProof>

/** For the page to hold, since the button's card may be gone when the answer comes. */
export function usePaymentProof(reference: string, order: P2POrder, onPress: () => void) {
  const { t } = useTranslation()
  // Both the title and the success message carry the order number, so they still name the right
  // order when its card is no longer in view.
  const proof = useProof(reference, {
    title: `${t('p2p.orderDetail.uploadPaymentProofMobile')} · ${order.number}`,
    failureText: t('p2p.orderDetail.uploadProofError'),
    onSuccess: () => notifySuccess(`${t('p2p.orderDetail.proofUploaded')} · ${order.number}`),
  })
  // The spread has to come before choose: the later property wins, and the wrapped version must
  // replace the one from useProof.
  return {
    ...proof,
    choose() {
      // Runs first, so the old errors of the other parts are gone before this attempt can report
      // one of its own.
      onPress()
      proof.choose()
    },
  }
}

/** Lets the buyer show the seller a picture of the payment. */
export function ProofControl({ proof, hasProof }: { proof: PaymentProof; hasProof: boolean }) {
  const { t } = useTranslation()
  const title = t(hasProof ? 'p2p.orderDetail.reUploadProof' : 'p2p.orderDetail.uploadPaymentProofMobile')
  // While busy, the button is disabled and the success box is hidden, even if an earlier picture
  // exists, so the old success isn't taken for the new upload's.
  return (
    <>
      <Button
        variant="outline"
        icon={<IconWithdraw size={18} />}
        title={proof.busy ? t('p2p.orderDetail.uploading') : title}
        disabled={proof.busy}
        onPress={proof.choose}
      />
      {hasProof && !proof.busy && <SuccessBox text={t('p2p.orderDetail.proofUploaded')} />}
    </>
  )
}
