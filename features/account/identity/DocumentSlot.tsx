/*
 * Draws one document of an application in one of two states, chosen by whether the slot has a
 * server path. Without a path it shows a tile that starts the choice of a file; with one it shows
 * the picture or the PDF's name, and a link to remove it. It keeps no state of its own: the slot
 * comes from the caller, and both presses go back to the caller.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native'
import { IconCamera } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Body, Label, Span, Text } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import type { KycUploadSlot } from './useDocuments'

interface DocumentSlotProps {
  /**
   * An empty serverPath means that nothing is uploaded yet. A pdfName marks the file as a PDF;
   * without it, localUri is shown as a picture.
   */
  slot: KycUploadSlot
  title: string
  /**
   * Just draws the asterisk. Whether the form may be sent without this document is decided by the
   * form.
   */
  required: boolean
  /** Which papers are accepted as this document. */
  description?: string
  /** Text of the upload tile. */
  prompt: string
  /**
   * Second line inside the tile, so it disappears once the file is uploaded.
   */
  hint?: string
  onChoose: () => void
  onRemove: () => void
}

/** One document of an application: a tile to upload it, or the uploaded file. */
export function DocumentSlot(props: DocumentSlotProps) {
  // The tile gets the props whole, which is how prompt, hint and onChoose reach it.
  const { slot, title, required, description, onRemove } = props
  const { t } = useTranslation()
  return (
    <View style={styles.slot}>
      <Body style={styles.title}>
        {title}
        {required && <Span style={styles.required}> *</Span>}
      </Body>
      {description !== undefined && <Label>{description}</Label>}
      {slot.serverPath === '' ? (
        <Tile {...props} />
      ) : (
        <>
          <View style={styles.frame}>
            {slot.pdfName === undefined ? (
              <Image
                role="img"
                aria-label={title}
                source={{ uri: slot.localUri }}
                resizeMode="contain"
                style={styles.picture}
              />
            ) : (
              <Body numberOfLines={1}>📄 {slot.pdfName}</Body>
            )}
          </View>
          <Row between>
            <Label style={styles.sent}>{t('auth.l3Upload.uploaded')}</Label>
            <TextLink
              role="button"
              danger
              title={t('auth.l3Upload.remove')}
              aria-label={`${t('auth.l3Upload.remove')}: ${title}`}
              onPress={onRemove}
            />
          </Row>
        </>
      )}
    </View>
  )
}

/**
 * Disabled while uploading, so that a second file can't be chosen for the same slot before the
 * first has finished.
 */
function Tile({ slot, title, prompt, hint, onChoose }: DocumentSlotProps) {
  const { t } = useTranslation()
  // Used both as the visible text and in the accessible name, which joins it to the title: "Proof
  // of Address: Upload Document". The tests find the tile by that name, and it changes during an
  // upload.
  const words = slot.uploading ? t('auth.l3Upload.uploading') : prompt
  return (
    <Pressable
      role="button"
      aria-label={`${title}: ${words}`}
      aria-busy={slot.uploading}
      disabled={slot.uploading}
      onPress={onChoose}
      style={fades([styles.tile, slot.uploading && styles.off])}
    >
      <IconCamera size={22} />
      <View style={styles.words}>
        <Body>{words}</Body>
        {hint !== undefined && <Label>{hint}</Label>}
      </View>
      <Text aria-hidden style={styles.plus}>
        +
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  slot: { gap: 6 },
  title: { fontFamily: type.sansBold },
  required: { color: colors.red },
  frame: {
    padding: spacing.sm,
    borderWidth: 1,
    borderColor: colors.green,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  picture: { width: '100%', height: 160 },
  sent: { color: colors.green },
  tile: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 64,
    padding: spacing.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.textMuted,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  off: { opacity: 0.5 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  plus: { color: colors.textSecondary, fontSize: 22, lineHeight: 26 },
})
