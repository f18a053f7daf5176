import { StyleSheet, View } from 'react-native'
import { CloseButton } from '#/core/overlays/CloseButton'
import { Overlay } from '#/core/overlays/Overlay'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { WebPage } from '#/core/ui/WebPage'
import type { LoadedFile } from './privateFiles'

interface PdfViewerProps {
  file: LoadedFile | undefined
  title?: string | undefined
  onClose: () => void
}

export function PdfViewerModal({ file, title, onClose }: PdfViewerProps) {
  const { t } = useTranslation()
  const { top, bottom } = useInsets()
  const name = title || t('account.messages.pdfAttachment')
  return (
    <Overlay visible={!!file} onRequestClose={onClose} label={name}>
      {file && (
        <View style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
          <Row style={styles.head}>
            <Title numberOfLines={1} style={styles.title}>
              {name}
            </Title>
            <CloseButton disc="surface" onPress={onClose} />
          </Row>
          <WebPage file={file.uri} label={name} background={colors.bg} scrolls />
        </View>
      )}
    </Overlay>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  head: {
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  title: { flex: 1 },
})
