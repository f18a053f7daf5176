import { Pressable, StyleSheet, View } from 'react-native'
import { useTask } from '#/core/actions/useTask'
import { CloseButton } from '#/core/overlays/CloseButton'
import { Overlay } from '#/core/overlays/Overlay'
import { StatusIcons } from '#/core/overlays/StatusIcons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { notifyError } from '#/core/ui/toast'
import { useInsets } from '#/core/ui/useInsets'
import { openExternally } from './openFiles'
import type { LoadedFile } from './privateFiles'
import { ZoomableImage } from './ZoomableImage'

interface ImageViewerProps {
  file: LoadedFile | undefined
  onClose: () => void
}

export function ImageViewer({ file, onClose }: ImageViewerProps) {
  const { t } = useTranslation()
  const { top, bottom } = useInsets()
  const title = t('mobile.attachment.open')
  const { run } = useTask()

  async function open(shown: LoadedFile) {
    if (!(await openExternally(shown, title))) notifyError(t('account.messages.attachmentUnavailable'))
  }
  return (
    <Overlay visible={!!file} onRequestClose={onClose} label={t('mobile.attachment.viewFull')}>
      {file && (
        <View style={styles.page}>
          <StatusIcons onDark />
          <ZoomableImage
            uri={file.uri}
            label={t('p2p.orderDetail.attachment')}
            keepsAllPixels={file.keepsAllPixels}
          />
          <CloseButton disc="picture" onPress={onClose} style={[styles.close, { top: top + spacing.md }]} />
          <Pressable
            role="button"
            onPress={() => void run(() => open(file))}
            style={fades([styles.open, { bottom: bottom + spacing.lg }])}
          >
            <Text style={styles.openText}>{title}</Text>
          </Pressable>
        </View>
      )}
    </Overlay>
  )
}

// Black in both palettes, so that nothing distracts from the picture.
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  close: { position: 'absolute', right: spacing.lg },
  open: {
    position: 'absolute',
    alignSelf: 'center',
    minWidth: 120,
    minHeight: 44,
    paddingHorizontal: spacing.xl,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: 'rgba(40, 44, 52, 0.85)',
  },
  openText: { color: colors.white, fontSize: 14, fontWeight: '600' },
})
