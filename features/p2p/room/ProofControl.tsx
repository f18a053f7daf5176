import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'
import { ErrorBox, SuccessBox } from '#/core/ui/states'
import { useProof } from '#/features/p2p/appeals/useProof'
import type { P2POrder } from './orderRecord'

/** Lets the buyer show the seller a picture of the payment. */
export function ProofControl({ order, reference }: { order: P2POrder; reference: string }) {
  const { t } = useTranslation()
  const title = t('p2p.orderDetail.uploadPaymentProofMobile')
  const done = t('p2p.orderDetail.proofUploaded')
  const proof = useProof(reference, { title, failed: t('p2p.orderDetail.uploadProofError'), told: done })
  const hasProof = order.proof !== ''
  return (
    <>
      <Button
        variant="outline"
        title={
          proof.busy ? t('p2p.orderDetail.uploading') : hasProof ? t('p2p.orderDetail.reUploadProof') : title
        }
        disabled={proof.busy}
        onPress={proof.choose}
      />
      <ErrorBox text={proof.problem} />
      {hasProof && !proof.busy && <SuccessBox text={done} />}
    </>
  )
}
