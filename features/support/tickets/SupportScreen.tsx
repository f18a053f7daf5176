/*
 * Shows the support start page: a signed-out gate around two sections, the user's tickets and the
 * form for a new one, with live chat on top. The ticket list is read whichever section shows,
 * because its count decides which one opens first. From then on the choice is held in state, and
 * the tabs or the ticket hook change it. The draft of a new ticket lives beside that choice, above
 * the form that edits it.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { SUPPORT_EMAIL } from '#/core/api/config'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconChat, IconChevronRight } from '#/core/icons/icons'
import { Segmented } from '#/core/inputs/Segmented'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Disc } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Screen } from '#/core/ui/Screen'
import { Body, Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { LiveChatModal } from '#/features/support/chat/LiveChatModal'
import { writeToSupport } from '#/features/support/writeToSupport'
import { NewTicketForm } from './NewTicketForm'
import { TicketCard } from './TicketCard'
import { ticketPagesQuery } from './ticketQueries'
import {
  openingSupportSection,
  supportSectionOptions,
  supportTotal,
  type SupportSection,
} from './ticketRules'
import { useNewTicket } from './useNewTicket'

export function SupportScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      headerTitle={t('nav.footer.support')}
      title={t('support.loginTitle')}
      message={t('support.loginSubtitle')}
      help={
        <TextLink
          size="md"
          title={SUPPORT_EMAIL}
          onPress={() => void writeToSupport()}
          style={styles.address}
        />
      }
    >
      <Support />
    </SignedOutGate>
  )
}

/**
 * A component of its own, so that its query and state start when the gate renders it and not
 * before.
 */
function Support() {
  const { t } = useTranslation()
  const list = useLongList(ticketPagesQuery)
  // Pages are asked for by number, so a ticket that arrives between two reads pushes others onto
  // the next page, where they would show a second time. Undefined means that nothing is loaded
  // yet, unlike an empty list.
  const tickets =
    list.data &&
    withoutRepeats(
      list.data.pages.flatMap(({ rows }) => rows),
      ({ id }) => id,
    )
  // The first page's total is used, with the number of loaded tickets as fallback: a total of '0'
  // with 4 loaded gives 4.
  const count = supportTotal(list.data?.pages[0]?.total, tickets?.length ?? 0)
  const [chosen, choose] = useState<SupportSection>()
  // The chat is rendered outside the two sections, so switching between them doesn't unmount it.
  const [chatting, setChatting] = useState(false)
  // A failure that is left from an earlier visit doesn't count as read.
  const isRead = list.data !== undefined || list.isFetchedAfterMount
  // Until the list is read this gives 'mine'; after that, a count of 0 gives 'new'. Storing the
  // result during render makes React render again at once, and it can't loop, because chosen is
  // then defined.
  const section = openingSupportSection(chosen, !isRead, count)
  // The section is decided once: the list is read again while somebody writes, and must not take the form away.
  if (chosen === undefined && isRead) choose(section)

  // Goes straight to choose, so the leave step in change below is skipped on this path.
  const ticket = useNewTicket(section, () => choose('mine'))
  const change = (next: SupportSection) => {
    // Runs when the form is really left for the list; pressing the tab of the open list doesn't
    // trigger it.
    if (next === 'mine' && section === 'new') ticket.leave()
    choose(next)
  }

  // Built once and placed inside the scrolling content of either section, so the chat entry and
  // the tabs scroll along with it.
  const header = (
    <View style={styles.header}>
      <ChatEntry onPress={() => setChatting(true)} />
      <Segmented options={supportSectionOptions(t, count)} value={section} onChange={change} />
    </View>
  )
  return (
    <Screen edges={['bottom']}>
      {section === 'new' ? (
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {header}
          <NewTicketForm ticket={ticket} />
        </ScrollView>
      ) : (
        <PagedList
          query={list}
          items={tickets}
          keyOf={({ id }) => id}
          rowHeight={86}
          header={header}
          contentStyle={styles.content}
          empty={t('account.support.noTicketsYet')}
          failedText={t('support.loadFailed')}
          renderItem={(row) => <TicketCard ticket={row} />}
        />
      )}
      <LiveChatModal visible={chatting} onClose={() => setChatting(false)} />
    </Screen>
  )
}

function ChatEntry({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation()
  return (
    <PressableRow role="button" onPress={onPress}>
      <Card style={styles.chat}>
        <Disc size={40}>
          <IconChat size={20} color={colors.green} />
        </Disc>
        <View style={styles.words}>
          <Body style={styles.strong}>{t('support.liveChat')}</Body>
          <Label>{t('support.liveChatDesc')}</Label>
        </View>
        <IconChevronRight />
      </Card>
    </PressableRow>
  )
}

const styles = StyleSheet.create({
  address: { alignSelf: 'center' },
  content: { padding: spacing.lg },
  header: { gap: spacing.lg, paddingBottom: spacing.lg },
  chat: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, padding: spacing.md },
  words: { flex: 1, gap: 2 },
  strong: { fontFamily: type.sansBold },
})
