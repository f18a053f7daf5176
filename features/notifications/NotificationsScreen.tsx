/*
 * The signed-in user's notifications are shown in tabs, and pressing one marks it as read and
 * leads to the screen it concerns, if there is one. The list, the counts on the tabs and the total
 * of unread ones are separate queries, so a refresh has to ask for all three. Newly loaded pages
 * are also searched for trading notifications not seen before, which make the app read balances
 * and orders again. The header tools get the unread total and offer to mark everything as read.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { router, Stack } from 'expo-router'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useQuestion } from '#/core/actions/useQuestion'
import { useTask } from '#/core/actions/useTask'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconBell, IconReadAll, IconSettings } from '#/core/icons/icons'
import { Chips } from '#/core/inputs/Chips'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { HeaderButton, HeaderButtons } from '#/core/ui/HeaderButton'
import { Screen } from '#/core/ui/Screen'
import { alertsEnabledQuery } from '#/features/markets/alerts/alertQueries'
import { unreadCountQuery } from '#/features/markets/home/homeQueries'
import {
  markAllRead,
  markRead,
  NOTIFICATION_TABS,
  notificationPagesQuery,
  typeCountsQuery,
  type NotificationTab,
} from './notificationQueries'
import type { NotificationItem } from './notificationRecords'
import { routeForNotification } from './notificationRoute'
import { NotificationRow } from './NotificationRow'
import { takeUnseenTradingIds } from './tradingNews'

export function NotificationsScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      headerTitle={t('account.notifications.title')}
      title={t('account.notifications.logInToSeeYourNotifications')}
    >
      <Notifications />
    </SignedOutGate>
  )
}

/** Trading notifications that have already made the app read balances and orders again: each does so once. */
const seenNews = new Set<string>()

/**
 * `seenNews` lies outside this component on purpose: a set made in here would be empty at each
 * opening, and old trading notifications would set off the refresh again.
 */
function Notifications() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [tab, setTab] = useState<NotificationTab>('all')
  // The query is made for the chosen tab, so changing the tab changes which pages are shown.
  const list = useLongList(notificationPagesQuery(tab))
  const counts = useQuery(typeCountsQuery)
  const unreadOnServer = useQuery(unreadCountQuery)
  const items = list.data && withoutRepeats(list.data.pages.flat(), ({ id }) => id)
  // The server's total comes first, because the loaded pages may hold just a part: with 12 on the
  // server and 3 unread rows loaded, this is 12. Until that total is there, the loaded rows are
  // counted, and before those it is 0. `??` lets a 0 from the server stand.
  const unread = unreadOnServer.data ?? items?.filter(({ isRead }) => !isRead).length ?? 0

  const { data } = list
  // Depends on the pages alone, so a render for another reason, such as new counts, doesn't search
  // them again. However many unseen trading notifications a load brings, they cause one refresh
  // together.
  useEffect(() => {
    if (takeUnseenTradingIds(data?.pages.flat(), seenNews).length > 0) void moneyMoved(cache)
  }, [cache, data])

  // Moving on doesn't wait for the request that marks the item as read. Without a route the user
  // stays on the list, where the pressed row is now shown whole.
  const open = (item: NotificationItem) => {
    if (!item.isRead) void markRead(cache, item.id)
    const route = routeForNotification(item)
    if (route !== undefined) router.push(route)
  }
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ headerRight: () => <Tools unread={unread} /> }} />
      <View style={styles.tabs}>
        <Chips
          options={NOTIFICATION_TABS.map((value) => ({
            value,
            label: t(`account.notifications.tabs.${value}`),
            count: counts.data?.[value],
          }))}
          value={tab}
          onChange={setTab}
        />
      </View>
      <PagedList
        query={{
          ...list,
          // Replaces the list's own `refetch`, which would leave the tab counts and the unread
          // total as they were. The promise settles with all three, or as soon as one rejects.
          refetch: () => Promise.all([list.refetch(), counts.refetch(), unreadOnServer.refetch()]),
        }}
        items={items}
        keyOf={({ id }) => id}
        rowHeight={92}
        choice={tab}
        empty={t('account.notifications.caughtUp')}
        failedText={t('account.notifications.loadFailed')}
        renderItem={(item) => <NotificationRow item={item} onPress={() => open(item)} />}
      />
    </Screen>
  )
}

/**
 * The price alerts button needs an answer of exactly `true`, so it stays away while that query is
 * loading or has failed. The button to mark all as read exists only while something is unread.
 */
function Tools({ unread }: { unread: number }) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const alerts = useQuery(alertsEnabledQuery)
  const readAll = useTask()
  const ask = useQuestion()
  // The question names the same total that made the button appear, which can be more than the rows
  // loaded so far.
  const askToReadAll = () =>
    ask({
      title: t('account.notifications.readAllTitle'),
      message: t('account.notifications.readAllMessage', { count: unread }),
      // Run as a task, so `busy` disables the button until the exchange has answered.
      onConfirm: () => void readAll.run(() => markAllRead(cache)),
    })
  return (
    <HeaderButtons>
      <HeaderButton
        role="link"
        Icon={IconSettings}
        label={t('account.notifications.prefs.title')}
        onPress={() => router.push('/notification-settings')}
      />
      {alerts.data === true && (
        <HeaderButton
          role="link"
          Icon={IconBell}
          label={t('priceAlerts.title')}
          onPress={() => router.push('/price-alerts')}
        />
      )}
      {unread > 0 && (
        <HeaderButton
          Icon={IconReadAll}
          label={t('account.notifications.readAll')}
          disabled={readAll.busy}
          onPress={askToReadAll}
        />
      )}
    </HeaderButtons>
  )
}

const styles = StyleSheet.create({
  tabs: { paddingHorizontal: spacing.lg, paddingTop: spacing.lg, paddingBottom: spacing.sm },
})
