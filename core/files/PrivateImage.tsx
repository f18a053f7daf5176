/*
 * Draws a private file as a tile, in one of four states: a spinner while it loads, a retry box
 * when there is no file, an open box for what cannot be drawn here, or the picture itself.
 * usePrivateFile does the loading and decides when the cached copy goes, so the tile holds no copy
 * of its own. What the tile remembers is whether the full-screen viewer is open and which address
 * failed to draw. Both box states share BoxButton, and a tap on the drawn picture opens
 * ImageViewer with the same file.
 */
import { useState } from 'react'
import {
  ActivityIndicator,
  Image,
  Pressable,
  StyleSheet,
  View,
  type ImageResizeMode,
  type ImageStyle,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import { useTask } from '#/core/actions/useTask'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { notifyError } from '#/core/ui/toast'
import { ImageViewer } from './ImageViewer'
import { openExternally, usePdfOpener } from './openFiles'
import { usePrivateFile, type PrivateFileRef } from './privateFiles'

interface PrivateImageProps {
  fileRef: PrivateFileRef
  /** The tile's size and form. */
  style?: StyleProp<ViewStyle & ImageStyle>
  resizeMode?: ImageResizeMode
}

/** A private file, as a tile that opens it. */
export function PrivateImage({ fileRef, style, resizeMode = 'cover' }: PrivateImageProps) {
  const { t } = useTranslation()
  const { file, loading, reload } = usePrivateFile(fileRef)
  const { openPdf, pdfModal } = usePdfOpener()
  const { run } = useTask()
  const [viewing, setViewing] = useState(false)
  // Holds the address that failed, not a flag: when the reference leads to a file with another
  // address, the comparison below fails and the new picture gets its own try.
  const [undrawable, setUndrawable] = useState<string>()

  if (loading)
    return (
      <View style={[styles.box, style]}>
        <ActivityIndicator
          size="small"
          color={colors.textMuted}
          accessibilityLabel={t('account.messages.attachmentLoading')}
        />
      </View>
    )
  if (!file)
    return (
      <BoxButton
        label={t('mobile.attachment.unavailableRetry')}
        text={t('mobile.attachment.unavailable')}
        action={t('mobile.attachment.retry')}
        onPress={reload}
        style={style}
      />
    )

  const isPdf = file.type === 'application/pdf'
  // A PDF goes straight to the box, without a try at drawing it. A picture gets here after onError
  // has stored its address, which swaps the tile for the box at the next render.
  if (isPdf || undrawable === file.uri) {
    const open = async () => {
      // Both openers report failure as false, which is what leads to the toast. A PDF may open
      // inside the app through pdfModal, so the modal has to be in the tree that this branch
      // returns.
      const opened = await (isPdf ? openPdf(file) : openExternally(file, t('mobile.attachment.open')))
      if (!opened) notifyError(t('account.messages.attachmentUnavailable'))
    }
    return (
      <>
        <BoxButton
          label={t('mobile.attachment.cannotShowOpen')}
          text={isPdf ? 'PDF' : t('mobile.attachment.cannotShow')}
          action={t('mobile.attachment.open')}
          onPress={() => void run(open)}
          style={style}
        />
        {pdfModal}
      </>
    )
  }
  return (
    <>
      <Pressable role="button" aria-label={t('mobile.attachment.viewFull')} onPress={() => setViewing(true)}>
        <Image
          source={{ uri: file.uri }}
          resizeMode={resizeMode}
          onError={() => setUndrawable(file.uri)}
          style={style}
        />
      </Pressable>
      <ImageViewer file={viewing ? file : undefined} onClose={() => setViewing(false)} />
    </>
  )
}

interface BoxButtonProps {
  label: string
  text: string
  action: string
  onPress: () => void
  style: StyleProp<ViewStyle>
}

function BoxButton({ label, text, action, onPress, style }: BoxButtonProps) {
  // The caller's style comes last and so wins over the box's own padding, border and colours.
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={fades([styles.box, style])}>
      <Text tight style={styles.text}>
        {text}
      </Text>
      <Text tight style={styles.action}>
        {action}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 6,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  text: { color: colors.textSecondary, fontSize: 12, textAlign: 'center' },
  action: { color: colors.green, fontSize: 12, fontWeight: '600', textAlign: 'center' },
})
