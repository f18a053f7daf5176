import { Image, Pressable, StyleSheet, View } from 'react-native'
import { usePrivateFile } from '#/core/files/privateFiles'
import { IconPaperclip } from '#/core/icons/icons'
import { ageText } from '#/core/texts/ageText'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Divider } from '#/core/ui/layout'
import { Body, Label, Text } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { categoryTone, plainContent, type InboxMessage, type MessageAttachment } from './messageRules'

/** From then on, in days, the date says more than an age. */
const DATE_AFTER = 7
export const useMessageAge = (time: string): string => {
  const { t } = useTranslation()
  return useClock((now) => ageText(time, now, t, DATE_AFTER))
}

interface MessageRowProps {
  message: InboxMessage
  onOpen: () => void
  onDelete: () => void
}

export function MessageRow({ message, onOpen, onDelete }: MessageRowProps) {
  const { t } = useTranslation()
  const { id, title, content, createTime, isRead, categoryKey, attachment } = message
  const age = useMessageAge(createTime)
  const text = plainContent(content)
  return (
    <View>
      <Pressable
        role="button"
        onPress={onOpen}
        onLongPress={onDelete}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <View
          {...(!isRead && { role: 'img' as const, 'aria-label': t('account.notifications.unread') })}
          style={[styles.dot, !isRead && styles.unread]}
        />
        <View style={styles.words}>
          <View style={styles.line}>
            <Body numberOfLines={1} style={[styles.title, !isRead && styles.strong]}>
              {title ?? t('messages.systemMessage')}
            </Body>
            <Label style={styles.age}>{age}</Label>
          </View>
          {(categoryKey !== 'other' || attachment) && (
            <View style={styles.line}>
              {categoryKey !== 'other' && (
                <Text tight style={[styles.category, categoryTone(categoryKey)]}>
                  {t(`account.messages.categories.${categoryKey}`).toUpperCase()}
                </Text>
              )}
              {attachment && <IconPaperclip size={14} color={colors.textSecondary} />}
            </View>
          )}
          {text !== '' && (
            <Body numberOfLines={2} style={styles.text}>
              {text}
            </Body>
          )}
        </View>
        {attachment && <MessageRowThumbnail messageId={id} attachment={attachment} />}
      </Pressable>
      <Divider />
    </View>
  )
}

interface MessageRowThumbnailProps {
  messageId: string
  attachment: MessageAttachment
}

function MessageRowThumbnail({ messageId, attachment }: MessageRowThumbnailProps) {
  const { file } = usePrivateFile({ cls: 'message', rowId: messageId })
  const isPhoto = attachment.mediaKind === 'PHOTO' && file?.local && file.type !== 'application/pdf'
  return isPhoto ? (
    <Image source={{ uri: file.uri }} style={styles.photo} />
  ) : (
    <View style={styles.badge}>
      <IconPaperclip size={18} color={colors.textSecondary} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: spacing.sm,
    paddingVertical: spacing.md,
    paddingLeft: spacing.sm,
    paddingRight: spacing.lg,
  },
  pressed: { backgroundColor: colors.hover },
  dot: { width: 8, height: 8, marginTop: 6, borderRadius: radius.full },
  unread: { backgroundColor: colors.green },
  words: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1, fontFamily: type.sans },
  strong: { fontFamily: type.sansBold },
  age: { color: colors.textMuted, letterSpacing: 0 },
  category: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontFamily: type.sansBold,
    fontSize: 10,
    letterSpacing: 0.4,
  },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 18 },
  photo: { width: 44, height: 44, borderRadius: radius.md, backgroundColor: colors.surface },
  badge: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
})
