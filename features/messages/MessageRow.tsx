/*
 * An inbox message becomes one row of the list: title, age, plain text, and marks for its category
 * and attachment. The row keeps no state of its own; a press and a long press go to the caller's
 * callbacks. An attachment adds a thumbnail, which looks for the file by the message's id and
 * shows a paperclip unless a picture can be drawn.
 */
import { Image, StyleSheet } from 'react-native'
import { usePrivateFile } from '#/core/files/privateFiles'
import { wordsOfPage } from '#/core/format/text'
import { IconPaperclip } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { timeAgo } from '#/core/texts/timeAgo'
import { inCapitals } from '#/core/texts/words'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Disc, Row } from '#/core/ui/layout'
import { NoticeRow } from '#/core/ui/NoticeRow'
import { Text } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { categoryTone, type InboxMessage, type MessageAttachment } from './messageRules'

/** After this many days the date is shown instead of an age. */
const DATE_AFTER = 7
/**
 * The opened message uses this hook too, so row and sheet word the same time alike. The age is
 * worked out from the `now` that `useClock` hands over, not from a time fixed at the first render.
 */
export const useMessageAge = (time: string): string => {
  const { t } = useTranslation()
  return useClock((now) => timeAgo(time, now, t, DATE_AFTER))
}

interface MessageRowProps {
  message: InboxMessage
  onOpen: () => void
  onDelete: () => void
}

/**
 * A category of 'other' gets no label, and without an attachment the whole strip of marks is left
 * out. The app's own title replaces a missing one only: an empty title stays empty.
 */
export function MessageRow({ message, onOpen, onDelete }: MessageRowProps) {
  const { t } = useTranslation()
  const { id, title, content, createTime, isRead, categoryKey, attachment } = message
  const age = useMessageAge(createTime)
  return (
    <NoticeRow
      title={title ?? t('messages.systemMessage')}
      age={age}
      text={wordsOfPage(content)}
      unread={!isRead}
      onPress={onOpen}
      onLongPress={onDelete}
      marks={
        (categoryKey !== 'other' || attachment) && (
          <Row style={styles.marks}>
            {categoryKey !== 'other' && (
              <Text tight style={[styles.category, categoryTone(categoryKey)]}>
                {inCapitals(t(`account.messages.categories.${categoryKey}`))}
              </Text>
            )}
            {attachment && <IconPaperclip size={14} color={colors.textSecondary} />}
          </Row>
        )
      }
      end={attachment && <MessageRowThumbnail messageId={id} attachment={attachment} />}
    />
  )
}

interface MessageRowThumbnailProps {
  messageId: string
  attachment: MessageAttachment
}

function MessageRowThumbnail({ messageId, attachment }: MessageRowThumbnailProps) {
  const { file } = usePrivateFile({ cls: 'message', rowId: messageId })
  // `mediaKind` is what the message says, while `type` belongs to the file itself. Both must fit,
  // and the file must be local, before it goes to `Image`; a PDF announced as a photo therefore
  // keeps the paperclip, as does a photo that isn't there yet.
  const isPhoto = attachment.mediaKind === 'PHOTO' && file?.local && file.type !== 'application/pdf'
  return isPhoto ? (
    <Image source={{ uri: file.uri }} style={styles.photo} />
  ) : (
    <Disc size={36} color={colors.surface} style={styles.badge}>
      <IconPaperclip size={18} color={colors.textSecondary} />
    </Disc>
  )
}

/**
 * `overflow: 'hidden'` on the category matters on iOS, where a text's background otherwise ignores
 * the rounded corners.
 */
const styles = StyleSheet.create({
  marks: { gap: spacing.sm },
  category: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontFamily: type.sansBold,
    fontSize: 10,
    letterSpacing: 0.4,
  },
  photo: { width: 44, height: 44, borderRadius: radius.md, backgroundColor: colors.surface },
  badge: { borderRadius: radius.md },
})
