import { useRef, type ReactElement } from 'react'
import { ScrollView, StyleSheet, View, type RefreshControlProps, type ScrollViewInstance } from 'react-native'
import { canBeSelected, MessageBody } from '#/core/files/MessageBody'
import { PrivateImage } from '#/core/files/PrivateImage'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Empty } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import type { Message } from './messages'

interface MessageListProps {
  /** The newest last. */
  messages: readonly Message[]
  emptyText: string
  /** Names the other side for screen readers: its text alone could begin with "You:". */
  otherName: string
  /** The way to what was written before; undefined when all of it is there. */
  onOlder?: (() => void) | undefined
  /** For conversations with support, whose texts may hold attachments. What another customer wrote stays plain text. */
  textsHoldFiles?: boolean
  /** A conversation within a page that scrolls by itself takes at most this height. Else it fills its screen. */
  maxHeight?: number
  refreshControl?: ReactElement<RefreshControlProps>
}

/** This close to the end, the user is reading the newest message. */
const NEAR = 80

/** Opens at the newest message and follows new ones; once the user has scrolled up, only their own. */
export function MessageList(props: MessageListProps) {
  const { messages, emptyText, otherName, onOlder, textsHoldFiles = false, maxHeight, refreshControl } = props
  const { t } = useTranslation()
  const scroll = useRef<ScrollViewInstance>(null)
  const place = useRef({ top: 0, height: 0, content: 0, first: '', last: '' })
  const first = messages[0]?.id ?? ''
  const newest = messages.at(-1)
  const last = newest?.id ?? ''
  const isOwn = newest?.from === 'own'

  function grow(content: number): void {
    const before = place.current
    const wasAtEnd = before.top + before.height >= before.content - NEAR
    const isNew = before.last !== last
    place.current = { ...before, content, first, last }
    if (before.content === 0) return scroll.current?.scrollToEnd({ animated: false })
    if (wasAtEnd || (isNew && isOwn)) return scroll.current?.scrollToEnd({ animated: true })
    // Older messages, added above, would push away what the user reads.
    if (before.first !== first)
      scroll.current?.scrollTo({ y: before.top + content - before.content, animated: false })
  }

  return (
    <ScrollView
      ref={scroll}
      role="log"
      tabIndex={0}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      refreshControl={refreshControl}
      scrollEventThrottle={32}
      onScroll={({ nativeEvent }) => (place.current.top = nativeEvent.contentOffset.y)}
      onLayout={({ nativeEvent }) => {
        const { top, height, content } = place.current
        place.current.height = nativeEvent.layout.height
        if (top + height < content - NEAR) return
        // The keyboard takes room from below. A phone gives the list its new height only after this event.
        scroll.current?.scrollToEnd({ animated: false })
        requestAnimationFrame(() => scroll.current?.scrollToEnd({ animated: false }))
      }}
      onContentSizeChange={(_width, height) => grow(height)}
      style={maxHeight === undefined ? styles.whole : { maxHeight, flexGrow: 0 }}
      contentContainerStyle={styles.messages}
    >
      {onOlder && (
        <TextLink
          gold
          role="button"
          title={t('p2p.orderDetail.loadOlder')}
          onPress={onOlder}
          style={styles.older}
        />
      )}
      {messages.length === 0 && <Empty text={emptyText} />}
      {messages.map((message) => (
        <Bubble key={message.id} message={message} otherName={otherName} textHoldsFiles={textsHoldFiles} />
      ))}
    </ScrollView>
  )
}

interface BubbleProps {
  message: Message
  otherName: string
  textHoldsFiles: boolean
}

function Bubble({ message, otherName, textHoldsFiles }: BubbleProps) {
  const { from, text, heading, time, picture, attachment } = message
  const { t } = useTranslation()
  /** For screen readers, which can't tell by side and colour who wrote a message. */
  const spoken =
    heading === undefined
      ? (words: string) => `${from === 'own' ? t('content.fees.you') : otherName}: ${words}`
      : undefined
  if (from === 'system') return <Label style={styles.system}>{text}</Label>
  return (
    <View style={[styles.message, from === 'own' && styles.own]}>
      {heading !== undefined && <Label>{heading}</Label>}
      <View style={[styles.bubble, from === 'own' && styles.ownBubble]}>
        {picture && <PrivateImage fileRef={picture} style={styles.picture} />}
        {text !== '' &&
          (textHoldsFiles ? (
            <MessageBody content={text} spoken={spoken} attachmentLabel={t('p2p.orderDetail.attachment')} />
          ) : (
            <Body role="article" selectable={canBeSelected} aria-label={spoken?.(text)} style={styles.text}>
              {text}
            </Body>
          ))}
        {attachment && <PrivateImage fileRef={attachment} style={styles.attachment} />}
        {time !== undefined && <Label style={styles.time}>{time}</Label>}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  messages: { gap: spacing.md, paddingVertical: spacing.md },
  older: { alignSelf: 'center' },
  system: { alignSelf: 'center', maxWidth: '90%', textAlign: 'center' },
  message: { alignSelf: 'flex-start', alignItems: 'flex-start', maxWidth: '82%', gap: 4 },
  own: { alignSelf: 'flex-end', alignItems: 'flex-end' },
  bubble: {
    maxWidth: '100%',
    gap: 6,
    paddingVertical: 10,
    paddingHorizontal: spacing.md,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  ownBubble: { backgroundColor: colors.greenMuted },
  text: { lineHeight: 20 },
  picture: { width: 160, height: 160, borderRadius: radius.md },
  attachment: { width: 180, height: 140, borderRadius: radius.md },
  time: { alignSelf: 'flex-end', fontSize: 11 },
})
