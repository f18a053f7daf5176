import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'
import { ErrorBox, SuccessBox } from '#/core/ui/states'
import { orderKey } from '#/features/p2p/orderKey'
import { usePictureUpload } from '#/features/p2p/pictures'
import type { P2POrder } from './orderRecord'

/** Lets the buyer show the seller a picture of the payment. */
export function ProofControl({ order, reference }: { order: P2POrder; reference: string }) {
  const { t } = useTranslation()
  const failed = t('p2p.orderDetail.uploadProofError')
  const picture = usePictureUpload('payment-proof', failed)
  const attach = useAction({
    name: `p2p-proof ${reference}`,
    send: (proofUrl: string) => apiPost('/uc/p2p/upload-payment-proof', { ...orderKey(reference), proofUrl }),
    refresh: moneyMoved,
    closedUntilRead: true,
    title: () => t('p2p.orderDetail.uploadPaymentProofMobile'),
    failed,
  })
  const busy = picture.busy || attach.busy
  const problem = picture.problem || attach.problem
  return (
    <>
      <Button
        variant="outline"
        title={t(
          busy
            ? 'p2p.orderDetail.uploading'
            : order.proof
              ? 'p2p.orderDetail.reUploadProof'
              : 'p2p.orderDetail.uploadPaymentProofMobile',
        )}
        disabled={busy}
        onPress={() => {
          attach.clear()
          picture.upload(({ path }) => attach.run(path))
        }}
      />
      {problem !== '' && <ErrorBox text={problem} />}
      {order.proof !== '' && !busy && <SuccessBox text={t('p2p.orderDetail.proofUploaded')} />}
    </>
  )
}
