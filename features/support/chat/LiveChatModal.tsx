/*
 * Shows the live chat in an overlay, from loading through a possible refusal to the conversation.
 * The outer component counts the openings and uses the count as a key, so that each opening mounts
 * a fresh inner component. The inner one takes all its data from useLiveChat and picks the view by
 * the entry it returns: none yet, refused, or ready.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Composer } from '#/core/conversation/Composer'
import { MessageList } from '#/core/conversation/MessageList'
import { CloseButton } from '#/core/overlays/CloseButton'
import { Overlay } from '#/core/overlays/Overlay'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Divider, Row } from '#/core/ui/layout'
import { ErrorBox, Loading } from '#/core/ui/states'
import { Label, Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import type { Entry } from './enterChat'
import { useLiveChat } from './useLiveChat'

interface LiveChatModalProps {
  visible: boolean
  onClose: () => void
}

/** Each opening is a new chat: nothing of the last one is left. */
export function LiveChatModal({ visible, onClose }: LiveChatModalProps) {
  // Keeps the last seen visible next to the count, so that a render can tell whether it has just
  // changed.
  const [opening, setOpening] = useState({ visible, count: 0 })
  // Setting state during render makes React render again before it goes on to the child, so an
  // opened window never shows the old chat first. The condition is needed to end that loop. From
  // false to true the count goes from 0 to 1; from true to false it stays 1, so the closing window
  // keeps its content.
  if (opening.visible !== visible) setOpening({ visible, count: opening.count + (visible ? 1 : 0) })
  // A new key unmounts the old LiveChat, and with it the state and refs that useLiveChat holds.
  return <LiveChat key={opening.count} visible={visible} onClose={onClose} />
}

function LiveChat({ visible, onClose }: LiveChatModalProps) {
  const { t } = useTranslation()
  const { top, bottom } = useInsets()
  // The hook follows visible: it enters the chat when the window opens, and stops polling when it
  // closes.
  const { entry, messages, isEnded, agent, composer } = useLiveChat(visible)
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={t('support.liveChat')}>
      <View style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
        <Row style={styles.head}>
          <View style={styles.title}>
            <Title>{t('support.liveChat')}</Title>
            {agent !== undefined && (
              <Label numberOfLines={1}>{t('nav.chat.chattingWith', { name: agent })}</Label>
            )}
          </View>
          <CloseButton onPress={onClose} />
        </Row>
        <Divider />
        {!entry && <Loading />}
        {entry && entry.name !== 'ready' && (
          <View style={styles.refused}>
            <ErrorBox text={reasonOf(entry, t)} />
            <Button variant="outline" title={t('common.close')} onPress={onClose} />
          </View>
        )}
        {entry?.name === 'ready' && (
          <View style={styles.chat}>
            <MessageList
              textsHoldFiles
              messages={messages}
              emptyText={t('support.chatStart')}
              otherName={t('nav.footer.support')}
            />
            <Composer
              composer={composer}
              placeholder={t('support.chatPlaceholder')}
              closed={isEnded ? t('support.chatClosed') : undefined}
            />
          </View>
        )}
      </View>
    </Overlay>
  )
}

/**
 * Takes only entries other than 'ready', so the caller has to rule that case out first. An empty
 * reason counts as none, hence || and not ??. For an ineligible user, level '3' gives the text
 * that names the level, and '' the general one.
 */
function reasonOf(entry: Exclude<Entry, { name: 'ready' }>, t: TFunction): string {
  if (entry.name === 'failed') return entry.reason || t('support.chatStartFailed')
  const { level } = entry
  return level === '' ? t('support.chatIneligible') : t('support.chatVipOnly', { level })
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  head: { minHeight: 56, paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
  title: { flex: 1, gap: 2 },
  refused: { gap: spacing.md, padding: spacing.lg },
  chat: { flex: 1, paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
})
