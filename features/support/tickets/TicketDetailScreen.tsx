/*
 * Shows one ticket as a conversation and lets the user answer in it. The ticket number from the
 * route feeds a single query, whose options are shared by the polling, the pull to refresh and the
 * composer's own reading. Messages from the ticket are turned into bubbles by one function before
 * they reach the list or the composer. A closed ticket ends the polling and hands the composer a
 * text that says so.
 */
import { Stack, useLocalSearchParams } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { readNow } from '#/core/api/queryClient'
import { Composer } from '#/core/conversation/Composer'
import { MessageList } from '#/core/conversation/MessageList'
import type { Message } from '#/core/conversation/messages'
import { useComposer } from '#/core/conversation/useComposer'
import { AttachmentChip } from '#/core/files/AttachmentChip'
import type { UploadFile } from '#/core/files/uploadRules'
import { formatTime, readLocalTime, shortMoment } from '#/core/format/time'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Divider, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Label } from '#/core/ui/text'
import { pickAttachment } from './pickAttachment'
import { TicketStatus } from './TicketCard'
import { submitReply, ticketQuery } from './ticketQueries'
import { isClosed, type TicketMessage } from './ticketRecords'
import { readable } from './ticketRules'

export function TicketDetailScreen() {
  const { t } = useTranslation()
  // A route parameter can also be a list or missing. Both become '', which keeps the query below
  // from running.
  const { id } = useLocalSearchParams()
  return (
    <SignedOutGate
      headerTitle={t('support.ticket')}
      title={t('support.loginTitle')}
      message={t('support.loginSubtitle')}
    >
      <Ticket ticketNo={typeof id === 'string' ? id : ''} />
    </SignedOutGate>
  )
}

/**
 * The pause between two readings of a ticket that isn't closed, in milliseconds.
 */
const POLL_MS = 8000

function Ticket({ ticketNo }: { ticketNo: string }) {
  const { t } = useTranslation()
  const options = ticketQuery(ticketNo)
  // The interval is worked out from the latest data: without data, or with an open ticket, it is
  // 8000; once the ticket reads as closed it is false, which stops the timer. A reply from support
  // therefore appears without the user doing anything.
  const ticket = useAccountQuery(
    { ...options, refetchInterval: ({ state }) => (state.data && isClosed(state.data) ? false : POLL_MS) },
    ticketNo !== '',
  )
  // Empty until the ticket is loaded, so the composer can be set up before there is data.
  const messages = (ticket.data?.messages ?? []).map((message) => toBubble(message, t))
  const pull = usePullToRefresh([options])
  const composer = useComposer<UploadFile>({
    name: `ticket-reply ${ticketNo}`,
    messages,
    // An attached file is uploaded before the reply is posted, so a failed upload leaves no reply
    // without its file.
    send: (draft) => submitReply(ticketNo, draft, t),
    // Uses the same options and the same mapping as the list above, so the ids the composer gets
    // are those on screen.
    read: async () => (await readNow(options)).messages.map((message) => toBubble(message, t)),
    failureText: t('account.support.detail.failedSendReply'),
  })
  // pickAttachment throws errors whose message is already translated, so it can be shown as it
  // stands. A cancelled choice gives undefined and no error.
  const attach = () =>
    composer.attach(
      () => pickAttachment('support-reply', t),
      (failure) => (failure as Error).message,
    )

  return (
    <Screen edges={['bottom']} style={styles.screen}>
      <Stack.Screen options={{ title: ticket.data?.subject || t('support.ticket') }} />
      <QueryView query={ticket} failedText={t('account.support.detail.failedLoadTicket')}>
        {(shown) => (
          <>
            <Row between style={styles.head}>
              <Label>{[shown.category, shown.priority].filter(Boolean).map(readable).join(' · ')}</Label>
              <TicketStatus status={shown.status} />
            </Row>
            <Divider />
            <MessageList
              textsHoldFiles
              messages={messages}
              emptyText={t('p2p.orderDetail.noMessages')}
              otherName={t('nav.footer.support')}
              refreshControl={pull}
            />
            <Divider />
            <View style={styles.composer}>
              <Composer
                multiline
                composer={composer}
                placeholder={t('support.replyPlaceholder')}
                attach={{ label: t('account.support.attachFile'), onPress: attach }}
                attached={
                  composer.file && (
                    <AttachmentChip file={composer.file} onRemove={composer.drop} disabled={composer.busy} />
                  )
                }
                closed={isClosed(shown) ? t('support.ticketClosed') : undefined}
              />
            </View>
          </>
        )}
      </QueryView>
    </Screen>
  )
}

/**
 * Staff without a name appear under the general support name. When the date can't be read, the
 * heading is the sender alone, without a separator. The attachment key is left out altogether for
 * a message without a file, and otherwise points to the message through its id.
 */
function toBubble(message: TicketMessage, t: TFunction): Message {
  const { id, content, attachmentUrl, isUser, senderName, createdAt } = message
  const sender = isUser ? t('account.support.detail.you') : senderName || t('nav.footer.support')
  const written = readLocalTime(createdAt)
  return {
    id,
    from: isUser ? 'own' : 'other',
    text: content,
    heading: written ? `${sender}  ·  ${formatTime(written.getTime(), shortMoment)}` : sender,
    ...(attachmentUrl !== undefined && {
      attachment: { cls: 'ticket', rowId: id, directPath: attachmentUrl },
    }),
  }
}

const styles = StyleSheet.create({
  screen: { paddingTop: spacing.sm, paddingHorizontal: spacing.lg },
  head: { paddingVertical: spacing.md },
  composer: { paddingVertical: spacing.md },
})
