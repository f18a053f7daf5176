import { useState } from 'react'
import { Image, Pressable, StyleSheet, View } from 'react-native'
import { useTask } from '#/core/actions/useTask'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Loading } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { ImageViewer } from './ImageViewer'
import { usePdfOpener } from './openFiles'
import { usePrivateFile, type LoadedFile, type PrivateFileRef } from './privateFiles'

interface PrivateAttachmentProps {
  fileRef: PrivateFileRef
  /** What the file's record says it is. Anything else that comes is not shown. */
  kind?: 'picture' | 'pdf'
}

/** A private file in full width, below the text that it belongs to. */
export function PrivateAttachment({ fileRef, kind }: PrivateAttachmentProps) {
  const { t } = useTranslation()
  const { file, loading, reload } = usePrivateFile(fileRef)
  const [undrawable, setUndrawable] = useState<string>()

  if (loading)
    return (
      <View style={styles.box}>
        <Loading pad={0} />
        <Label>{t('account.messages.attachmentLoading')}</Label>
      </View>
    )
  const isPdf = file?.type === 'application/pdf'
  const isWanted = kind === undefined || (kind === 'pdf') === isPdf
  if (!file || !isWanted || undrawable === file.uri)
    return (
      <Pressable
        role="button"
        onPress={() => {
          setUndrawable(undefined)
          reload()
        }}
        style={fades(styles.box)}
      >
        <Label>{t('account.messages.attachmentUnavailable')}</Label>
        <Body style={styles.action}>{t('common.retry')}</Body>
      </Pressable>
    )
  return isPdf ? <Pdf file={file} /> : <Picture file={file} onError={() => setUndrawable(file.uri)} />
}

function Picture({ file, onError }: { file: LoadedFile; onError: () => void }) {
  const { t } = useTranslation()
  const [viewing, setViewing] = useState(false)
  return (
    <>
      <Pressable role="button" aria-label={t('mobile.attachment.viewFull')} onPress={() => setViewing(true)}>
        <Image source={{ uri: file.uri }} resizeMode="contain" onError={onError} style={styles.picture} />
      </Pressable>
      <ImageViewer file={viewing ? file : undefined} onClose={() => setViewing(false)} />
    </>
  )
}

function Pdf({ file }: { file: LoadedFile }) {
  const { t } = useTranslation()
  const { openPdf, pdfModal } = usePdfOpener()
  const { run } = useTask()
  const [failed, setFailed] = useState(false)
  return (
    <View style={styles.document}>
      <Row style={styles.line}>
        <Body style={styles.name}>{t('account.messages.pdfAttachment')}</Body>
        <TextLink
          role="button"
          title={t('account.messages.openAttachment')}
          onPress={() => void run(async () => setFailed(!(await openPdf(file))))}
        />
      </Row>
      {failed && <Label style={styles.failed}>{t('account.messages.attachmentUnavailable')}</Label>}
      {pdfModal}
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    minHeight: 72,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    padding: spacing.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  action: { color: colors.green, fontFamily: type.sansBold },
  picture: { width: '100%', height: 240, borderRadius: radius.md, backgroundColor: colors.surface },
  document: { gap: 4, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  line: { minHeight: 32, gap: spacing.md },
  name: { flex: 1 },
  failed: { color: colors.red },
})
