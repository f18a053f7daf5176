import { useState } from 'react'
import { Image, Pressable, StyleSheet, View } from 'react-native'
import { IconClose, IconFile } from '#/core/icons/icons'
import { Overlay } from '#/core/overlays/Overlay'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { attachmentKind, fileSizeLabel, type UploadFile } from './uploadRules'

interface AttachmentChipProps {
  file: UploadFile
  onRemove: () => void
  disabled?: boolean
  /** Shown instead of the file's name: what the user can do next. */
  note?: string
}

/** A picked file, before it is sent. */
export function AttachmentChip({ file, onRemove, disabled = false, note }: AttachmentChipProps) {
  const { t } = useTranslation()
  const [viewing, setViewing] = useState(false)
  const kind = attachmentKind(file)
  const size = fileSizeLabel(file.size)
  return (
    <View testID="attachment-chip" style={styles.chip}>
      {kind === 'image' ? (
        <Pressable
          testID="attachment-thumb"
          role="button"
          aria-label={t('mobile.attachment.view')}
          onPress={() => setViewing(true)}
        >
          <Image source={{ uri: file.uri }} style={[styles.thumb, note !== undefined && styles.large]} />
        </Pressable>
      ) : (
        <View testID="attachment-file-icon" style={[styles.thumb, styles.icon]}>
          <IconFile size={24} color={kind === 'pdf' ? colors.red : colors.textMuted} />
        </View>
      )}
      <View style={styles.words}>
        {note === undefined ? (
          <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
            {file.name}
          </Text>
        ) : (
          <Text style={styles.note}>{note}</Text>
        )}
        {size !== '' && <Text style={styles.size}>{kind === 'pdf' ? `PDF · ${size}` : size}</Text>}
      </View>
      <Pressable
        testID="attachment-remove"
        role="button"
        aria-label={t('common.remove')}
        disabled={disabled}
        hitSlop={10}
        onPress={onRemove}
        style={fades([styles.remove, disabled && styles.off])}
      >
        <IconClose size={18} color={colors.textSecondary} />
      </Pressable>
      <Overlay visible={viewing} onRequestClose={() => setViewing(false)} label={t('mobile.attachment.view')}>
        <Pressable
          role="button"
          aria-label={t('mobile.attachment.close')}
          onPress={() => setViewing(false)}
          style={styles.preview}
        >
          <Image source={{ uri: file.uri }} resizeMode="contain" style={styles.picture} />
        </Pressable>
      </Overlay>
    </View>
  )
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: 8,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  thumb: { width: 48, height: 48, borderRadius: radius.sm, backgroundColor: colors.muted },
  large: { width: 56, height: 56 },
  icon: { alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, gap: 2 },
  name: { color: colors.text, fontSize: 14, fontWeight: '600' },
  note: { color: colors.textSecondary, fontSize: 13 },
  size: { color: colors.textSecondary, fontSize: 12 },
  remove: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.4 },
  preview: { flex: 1, justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.9)' },
  picture: { width: '100%', height: '80%' },
})
