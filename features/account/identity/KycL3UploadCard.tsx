/*
 * Collects two documents for level 3 and submits them together. Each file is uploaded on its own
 * through useDocuments, which gives back a server path; the submission then sends just those
 * paths. Problems from uploading and from submitting are kept apart but shown in one place, so
 * both are cleared before a new attempt makes them outdated.
 */
import { StyleSheet } from 'react-native'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { Form } from '#/core/inputs/Form'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Label, Title } from '#/core/ui/text'
import { choosePdf, choosePhoto } from './documents'
import { DocumentSlot } from './DocumentSlot'
import { useDocuments } from './useDocuments'

/**
 * The keys also build the names of texts and files: addressProof leads to
 * auth.l3Upload.addressProofTitle, auth.l3Upload.addressProofDesc and kyc-l3-addressProof. A new
 * key needs these texts and an entry in the paths below.
 */
const DOCUMENTS = ['addressProof', 'sourceOfFunds'] as const
type DocumentKey = (typeof DOCUMENTS)[number]

interface KycL3UploadCardProps {
  rejected: boolean
  rejectReason: string
  /** Reads the state of the verification again. */
  onSubmitted: () => Promise<unknown>
}

/** Level 3: proofs of the user's address and of where the money comes from, as photos or PDFs. */
export function KycL3UploadCard({ rejected, rejectReason, onSubmitted }: KycL3UploadCardProps) {
  const { t } = useTranslation()
  const documents = useDocuments(DOCUMENTS)
  const submitLevel3 = useAction({
    name: 'verify-level-3',
    title: () => t('auth.l3Upload.title'),
    // The paths are the whole body, so the keys of the documents are also the field names of the
    // request.
    send: (paths: Record<DocumentKey, string>) => apiPost('/uc/approve/real/name/l3', paths),
    failureText: t('auth.l3Upload.errors.submissionFailed'),
    successMs: Infinity,
    successText: () => t('auth.l3Upload.success'),
    refresh: onSubmitted,
    busyUntilRefreshed: true,
  })
  // A path is empty until its upload has succeeded, and the button stays disabled while either is
  // empty.
  const paths = {
    addressProof: documents.slot('addressProof').serverPath,
    sourceOfFunds: documents.slot('sourceOfFunds').serverPath,
  }

  // Clears old problems before the user picks anything, so a message such as "File size must be
  // under 10MB." goes away even if the picker is then cancelled.
  const askKind = (key: DocumentKey) => {
    documents.clearProblem()
    submitLevel3.clear()
    const name = `kyc-l3-${key}`
    showAlert(t('mobile.kyc.uploadChooseTitle'), t('mobile.kyc.uploadChooseBody'), [
      { text: t('mobile.kyc.uploadPhoto'), onPress: () => documents.choose(key, () => choosePhoto(name)) },
      { text: t('mobile.kyc.uploadPdf'), onPress: () => documents.choose(key, () => choosePdf(name)) },
      { text: t('common.cancel'), style: 'cancel' },
    ])
  }
  return (
    <Card style={styles.card}>
      <Title>{t(rejected ? 'auth.kyc.resubmitLevel3' : 'auth.l3Upload.title')}</Title>
      <Label style={styles.text}>{t('auth.l3Upload.description')}</Label>
      {rejected && <ErrorBox text={rejectReason} />}
      <Form
        of={{ ...submitLevel3, problem: allProblems(documents.problem, submitLevel3.problem) }}
        button={t(submitLevel3.busy ? 'auth.l3Upload.submitting' : 'auth.l3Upload.submit')}
        disabled={!paths.addressProof || !paths.sourceOfFunds || documents.uploading}
        onSubmit={() => {
          // Otherwise the problem of an earlier upload would still stand beside the result of this
          // submission.
          documents.clearProblem()
          submitLevel3.run(paths)
        }}
      >
        {DOCUMENTS.map((key) => (
          <DocumentSlot
            key={key}
            required
            slot={documents.slot(key)}
            title={t(`auth.l3Upload.${key}Title`)}
            description={t(`auth.l3Upload.${key}Desc`)}
            prompt={t('auth.l3Upload.uploadDocument')}
            onChoose={() => askKind(key)}
            onRemove={() => documents.remove(key)}
          />
        ))}
      </Form>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  text: { marginTop: -spacing.sm, lineHeight: 18, letterSpacing: 0 },
})
