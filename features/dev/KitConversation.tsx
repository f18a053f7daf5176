/*
 * Plays a conversation without a server, so that the message list and the composer can be tried
 * with success, refusal and a lost answer. The messages live in this component's state; sending
 * appends to them after a second, and the composer gets the same list to compare with. A picked
 * photo waits in the composer as a chip until it is sent or removed.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { ApiError } from '#/core/api/client'
import { Composer } from '#/core/conversation/Composer'
import { MessageList } from '#/core/conversation/MessageList'
import type { Message } from '#/core/conversation/messages'
import { useComposer } from '#/core/conversation/useComposer'
import { AttachmentChip } from '#/core/files/AttachmentChip'
import type { UploadFile } from '#/core/files/uploadRules'
import { pickPhoto } from '#/core/platform/filePicker'
import { spacing } from '#/core/theme/theme'
import { Section } from './Section'

/**
 * Held back until the list asks for older messages. They are then put in front, and the handler is
 * withdrawn because nothing older is left.
 */
const older: Message[] = [
  { id: '1', from: 'system', text: 'Order created' },
  { id: '2', from: 'other', text: 'Hello. Do you pay by bank transfer?', time: '14:02' },
]
const latest: Message[] = [
  { id: '3', from: 'own', text: 'Yes, within ten minutes.', time: '14:03' },
  {
    id: '4',
    from: 'other',
    heading: 'Support · 14:05',
    text: 'Please write the order number into the reference.',
  },
]
const wait = () => new Promise((done) => setTimeout(done, 1000))

/** A conversation to try out: the message "no" is refused, and the answer to "lost" never comes. */
export function KitConversation() {
  const [messages, setMessages] = useState(latest)
  const [hasAll, setHasAll] = useState(false)
  const composer = useComposer<UploadFile>({
    name: 'kit-conversation',
    messages,
    fileAlone: true,
    send: async ({ text }) => {
      await wait()
      if (text === 'no') throw new ApiError('You may not write here', 500)
      // The list only grows, so its length gives a new id each time: two messages lead to '12',
      // the next to '13'. The offset keeps clear of the fixed ids '1' to '4'.
      setMessages((now) => [...now, { id: `${now.length + 10}`, from: 'own', text, time: '14:06' }])
      // Thrown after the message was added: it stands in the list although its sender sees a
      // timeout. The refusal above comes before that and adds nothing.
      if (text === 'lost') throw new ApiError('Request timeout', -1)
    },
    read: () => wait().then(() => messages),
    failureText: 'Could not send message. Please try again.',
  })
  const attach = () =>
    composer.attach(
      async () => {
        const photo = await pickPhoto()
        // Without a photo the empty value is passed on. Otherwise name and type are fixed,
        // whatever was picked.
        return photo && { uri: photo.uri, name: 'photo.jpg', type: 'image/jpeg' }
      },
      () => 'Failed to upload image',
    )
  return (
    <Section name="Conversation">
      <View style={styles.conversation}>
        <MessageList
          messages={hasAll ? [...older, ...messages] : messages}
          emptyText="No messages yet"
          otherName="Counterparty"
          onOlder={hasAll ? undefined : () => setHasAll(true)}
          maxHeight={220}
        />
        <Composer
          composer={composer}
          placeholder="Message…"
          attach={{ label: 'Send image', onPress: attach }}
          attached={
            composer.file && (
              <AttachmentChip
                file={composer.file}
                note="Image attached. Add a caption or tap Send."
                disabled={composer.busy}
                onRemove={composer.drop}
              />
            )
          }
        />
      </View>
    </Section>
  )
}

const styles = StyleSheet.create({ conversation: { gap: spacing.sm } })
