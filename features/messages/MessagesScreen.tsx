/*
 * The signed-in user's inbox is shown as a paged list with tabs, a search, a sheet for the opened
 * message and a button that marks messages as read. Pages come from the query cache; repeats and
 * messages being deleted are taken out first, then tab and search narrow what is left. Reading
 * changes the cached rows, whereas deleting only hides an id, so a refused deletion can bring the
 * message back. The sheet shows a copy held in this screen's state, apart from the cache.
 */
import { useQueryClient } from '@tanstack/react-query'
import { Stack } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useQuestion } from '#/core/actions/useQuestion'
import { useTask } from '#/core/actions/useTask'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconReadAll } from '#/core/icons/icons'
import { Chips } from '#/core/inputs/Chips'
import { SearchInput } from '#/core/inputs/SearchInput'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { HeaderButton, HeaderButtons } from '#/core/ui/HeaderButton'
import { Screen } from '#/core/ui/Screen'
import { deleteMessage, inboxQuery, markMessageRead, markMessagesRead, useDeleted } from './messageQueries'
import { MessageRow } from './MessageRow'
import { filterMessages, MESSAGE_TABS, type InboxMessage, type MessageTab } from './messageRules'
import { MessageSheet } from './MessageSheet'

export function MessagesScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate headerTitle={t('account.messages.title')} title={t('account.messages.loginTitle')}>
      <Inbox />
    </SignedOutGate>
  )
}

/**
 * A component of its own, so that its hooks, the inbox query among them, run only where the gate
 * renders it.
 */
function Inbox() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const inbox = useLongList(inboxQuery)
  const ask = useQuestion()
  const deleted = useDeleted(({ ids }) => ids)
  const [tab, setTab] = useState<MessageTab>('all')
  const [search, setSearch] = useState('')
  const [open, setOpen] = useState<InboxMessage>()
  // When a new message arrives between two page requests, the rest move down and the last of one
  // page can come again as the first of the next; rows are keyed by id, so repeats must go. Before
  // the first answer this stays `undefined`, which is not the same as an empty inbox.
  const messages =
    inbox.data && withoutRepeats(inbox.data.pages.flat(), ({ id }) => id).filter(({ id }) => !deleted.has(id))
  // Taken from all loaded messages before tab and search apply, so marking as read also reaches
  // rows that the current choice hides.
  const unread = (messages ?? []).flatMap(({ id, isRead }) => (isRead ? [] : id))

  // The sheet opens at once; the request that marks the message as read runs behind it, and only
  // for an unread one.
  const show = (message: InboxMessage) => {
    setOpen(message)
    if (!message.isRead) markMessageRead(cache, message.id)
  }
  const askToDelete = (message: InboxMessage) =>
    ask({
      title: t('messages.deleteTitle'),
      message: t('messages.deleteConfirm'),
      confirm: t('common.delete'),
      danger: true,
      // The sheet closes before the request is sent. `deleteMessage` hides the id before it first
      // waits, so the row goes at once too, and it shows a refusal by the exchange itself.
      onConfirm: () => {
        setOpen(undefined)
        void deleteMessage(cache, message.id, t)
      },
    })

  return (
    <Screen edges={['bottom']}>
      <Stack.Screen
        options={{
          headerRight: () => (unread.length > 0 ? <ReadAll ids={unread} /> : null),
        }}
      />
      <View style={styles.head}>
        <SearchInput
          clears
          value={search}
          onChangeText={setSearch}
          placeholder={t('account.messages.searchPlaceholder')}
        />
        <Chips
          look="strong"
          options={MESSAGE_TABS.map((value) => ({
            value,
            label: value === 'all' ? t('common.all') : t(`account.messages.categories.${value}`),
          }))}
          value={tab}
          onChange={setTab}
        />
      </View>
      <PagedList
        query={inbox}
        items={messages && filterMessages(messages, tab, search)}
        keyOf={({ id }) => id}
        rowHeight={98}
        choice={`${tab} ${search}`}
        empty={t('account.messages.inboxEmpty')}
        failedText={t('messages.loadFailed')}
        renderItem={(message) => (
          <MessageRow message={message} onOpen={() => show(message)} onDelete={() => askToDelete(message)} />
        )}
      />
      <MessageSheet
        message={open}
        onClose={() => setOpen(undefined)}
        onRead={() => {
          if (!open) return
          markMessageRead(cache, open.id)
          // `markMessageRead` changes the cached row, not this copy. Without a new copy the sheet
          // would go on offering to mark the message as read.
          setOpen({ ...open, isRead: true })
        }}
        onDelete={() => open && askToDelete(open)}
      />
    </Screen>
  )
}

/**
 * Holds its own task, so the button is disabled while the requests run. They go out ten at a time:
 * 25 unread messages make rounds of 10, 10 and 5, and `markMessagesRead` updates the rows together
 * after the last round. If the session changes in between, no further round starts.
 */
function ReadAll({ ids }: { ids: readonly string[] }) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const task = useTask()
  return (
    <HeaderButtons>
      <HeaderButton
        Icon={IconReadAll}
        label={t('nav.notifications.markAllRead')}
        disabled={task.busy}
        onPress={() => void task.run(() => markMessagesRead(cache, ids))}
      />
    </HeaderButtons>
  )
}

const styles = StyleSheet.create({
  head: { gap: spacing.md, padding: spacing.lg, paddingBottom: spacing.sm },
})
