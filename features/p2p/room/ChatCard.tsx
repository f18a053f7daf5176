/*
 * Shows the chat of an order: the messages above, the field for writing below. Everything comes
 * from `chat`, which the caller owns. Only the list waits for the query; the composer stands
 * outside `QueryView` and so does not depend on how loading goes.
 */
import { StyleSheet } from 'react-native'
import { Composer } from '#/core/conversation/Composer'
import { MessageList } from '#/core/conversation/MessageList'
import { AttachmentChip } from '#/core/files/AttachmentChip'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Title } from '#/core/ui/text'
import type { Chat } from './useChat'

interface ChatCardProps {
  /**
   * Has to come from `useChat`, since messages, paging, image picking and the composer's state are
   * all taken from this one object.
   */
  chat: Chat
  /** Nobody writes into a closed order. */
  closed: boolean
  onFocus: () => void
}

export function ChatCard({ chat, closed, onFocus }: ChatCardProps) {
  const { t } = useTranslation()
  // `composer.file` decides whether the chip for a picked image shows, and `composer.busy` locks
  // its removal. The chip gets an empty name and a general image type, as only the local address
  // is taken from the file.
  const { composer } = chat
  return (
    <Card style={styles.card}>
      <Title>{t('p2p.orderDetail.chat')}</Title>
      <QueryView query={chat.query}>
        {() => (
          <MessageList
            messages={chat.messages}
            emptyText={t('p2p.order.noMessages')}
            otherName={t('p2p.orderDetail.counterparty')}
            onOlder={chat.loadOlderChat}
            maxHeight={220}
          />
        )}
      </QueryView>
      <Composer
        composer={composer}
        placeholder={t('p2p.order.chatPlaceholder')}
        attach={{ label: t('p2p.orderDetail.sendImage'), onPress: chat.pickChatImage }}
        attached={
          composer.file && (
            <AttachmentChip
              file={{ uri: composer.file.localUri, name: '', type: 'image/*' }}
              note={t('mobile.p2pOrder.imageReady')}
              disabled={composer.busy}
              onRemove={composer.drop}
            />
          )
        }
        closed={closed ? t('p2p.order.chatClosed') : undefined}
        onFocus={onFocus}
      />
    </Card>
  )
}

const styles = StyleSheet.create({ card: { gap: spacing.md } })
