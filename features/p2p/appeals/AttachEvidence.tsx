/*
 * A button that picks, uploads and attaches one picture through `useProof`, with the outcome below
 * it.
 */
import { useTranslation } from '#/core/texts/i18n'
import { Button } from '#/core/ui/Button'
import { Outcome } from '#/core/ui/states'
import { useProof } from './useProof'

/** Lets whoever filed an appeal add a picture to the order it is about. */
export function AttachEvidence({ order }: { order: string }) {
  const { t } = useTranslation()
  // No `onSuccess` is given: the success text is the only sign here. The title names the order, so
  // that proofs for different orders can be told apart.
  const proof = useProof(order, {
    anySize: true,
    title: `${t('p2p.appeal.attachEvidence')} · ${order}`,
    failureText: t('p2p.appeal.proofFailed'),
    successText: t('p2p.appeal.proofAttached'),
  })
  return (
    <>
      <Button
        variant="outline"
        title={proof.busy ? t('p2p.orderDetail.uploading') : t('p2p.appeal.attachEvidence')}
        disabled={proof.busy}
        onPress={proof.choose}
      />
      <Outcome of={proof} />
    </>
  )
}
