/*
 * One inbox message is shown in full in a bottom sheet, with its attachment and buttons to delete
 * it, mark it as read or close. The sheet changes nothing itself: each button calls back to the
 * owner, which passes in a new message object when something should look different. The outer
 * component decides whether the sheet is open, the inner one draws a message that surely exists.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { PrivateAttachment } from '#/core/files/PrivateAttachment'
import { wordsOfPage } from '#/core/format/text'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Body, Label } from '#/core/ui/text'
import { useMessageAge } from './MessageRow'
import type { InboxMessage } from './messageRules'

interface MessageSheetProps {
  /**
   * `undefined` closes the sheet; there is no separate flag for it.
   */
  message: InboxMessage | undefined
  onClose: () => void
  onRead: () => void
  onDelete: () => void
}

/** One message. A refresh of the inbox doesn't change it while it is open. */
export function MessageSheet({ message, onClose, ...actions }: MessageSheetProps) {
  const { t } = useTranslation()
  // The key is the message's id, so another message mounts a new body, and nothing such as the
  // scroll position carries over from the last one. A changed copy of the same message keeps the
  // body in place.
  return (
    <BottomSheet
      ownScroll
      visible={message !== undefined}
      onClose={onClose}
      title={message && (message.title ?? t('messages.systemMessage'))}
    >
      {message && <Message key={message.id} message={message} onClose={onClose} {...actions} />}
    </BottomSheet>
  )
}

/**
 * The intersection takes `undefined` out of `message`, so the body needs no checks of its own.
 */
type MessageProps = MessageSheetProps & { message: InboxMessage }

function Message({ message, onClose, onRead, onDelete }: MessageProps) {
  const { t } = useTranslation()
  // `isRead` comes from the object passed in, so the button for marking as read goes away only
  // when the owner passes a copy with `isRead: true`.
  const { id, content, createTime, isRead, attachment } = message
  const age = useMessageAge(createTime)
  return (
    <View style={styles.message}>
      {age !== '' && <Label>{age}</Label>}
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <Body style={styles.text}>{wordsOfPage(content)}</Body>
        {attachment && (
          <PrivateAttachment
            fileRef={{ cls: 'message', rowId: id }}
            kind={attachment.mediaKind === 'PHOTO' ? 'picture' : 'pdf'}
          />
        )}
      </ScrollView>
      <View style={styles.buttons}>
        <Button
          size="sm"
          variant="outline"
          title={t('common.delete')}
          onPress={onDelete}
          style={styles.button}
        />
        {!isRead && (
          <Button
            size="sm"
            variant="outline"
            title={t('account.messages.markAsRead')}
            onPress={onRead}
            style={styles.button}
          />
        )}
        <Button size="sm" title={t('common.close')} onPress={onClose} style={styles.button} />
      </View>
    </View>
  )
}

/**
 * `flexGrow: 0` overrides the growth that `ScrollView` has by default, so a short message takes
 * just the height it needs. `flexShrink` on the outer view lets a long one shrink and scroll while
 * the buttons stay below it.
 */
const styles = StyleSheet.create({
  message: { flexShrink: 1, gap: spacing.md, paddingHorizontal: spacing.lg },
  scroll: { flexGrow: 0 },
  content: { gap: spacing.md },
  text: { color: colors.textSecondary, lineHeight: 21 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, paddingTop: spacing.sm },
  button: { flexGrow: 1, paddingHorizontal: spacing.sm },
})
