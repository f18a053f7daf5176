import { useQuery, useQueryClient } from '@tanstack/react-query'
import { router, Stack } from 'expo-router'
import { useEffect, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useQuestion } from '#/core/actions/useQuestion'
import { useTask } from '#/core/actions/useTask'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { takeUnseenTradingIds } from '#/core/balances/tradingNews'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconBell } from '#/core/icons/icons'
import { Chips } from '#/core/inputs/Chips'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { openPlace } from '#/core/ui/openTab'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { TextLink } from '#/core/ui/TextLink'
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

/** Each piece of trading news makes the trading screens read again once, however often it is seen. */
const seenNews = new Set<string>()

function Notifications() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [tab, setTab] = useState<NotificationTab>('all')
  const list = useLongList(notificationPagesQuery(tab))
  const counts = useQuery(typeCountsQuery)
  const unreadOnServer = useQuery(unreadCountQuery)
  const items = list.data && withoutRepeats(list.data.pages.flat(), ({ id }) => id)
  const unread = unreadOnServer.data ?? items?.filter(({ isRead }) => !isRead).length ?? 0

  const { data } = list
  useEffect(() => {
    if (takeUnseenTradingIds(data?.pages.flat(), seenNews).length > 0) void moneyMoved(cache)
  }, [cache, data])

  const open = (item: NotificationItem) => {
    if (!item.isRead) void markRead(cache, item.id)
    const route = routeForNotification(item)
    if (route !== undefined) openPlace(route)
  }
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen
        options={{ title: t('account.notifications.title'), headerRight: () => <Tools unread={unread} /> }}
      />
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
          refetch: () => Promise.all([list.refetch(), counts.refetch(), unreadOnServer.refetch()]),
        }}
        items={items}
        keyOf={({ id }) => id}
        rowHeight={92}
        choice={tab}
        loading={<SkeletonList rows={6} />}
        empty={t('account.notifications.caughtUp')}
        failedText={t('account.notifications.loadFailed')}
        renderItem={(item) => <NotificationRow item={item} onPress={() => open(item)} />}
      />
    </Screen>
  )
}

function Tools({ unread }: { unread: number }) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const alerts = useQuery(alertsEnabledQuery)
  const readAll = useTask()
  const ask = useQuestion()
  const askToReadAll = () =>
    ask({
      title: t('account.notifications.readAllTitle'),
      message: t('account.notifications.readAllMessage', { count: unread }),
      onConfirm: () => void readAll.run(() => markAllRead(cache)),
    })
  return (
    <View style={styles.tools}>
      <TextLink
        title={t('account.notifications.prefs.button')}
        aria-label={t('account.notifications.prefs.title')}
        onPress={() => router.push('/notification-settings')}
      />
      {alerts.data === true && (
        <Pressable
          role="link"
          aria-label={t('priceAlerts.title')}
          hitSlop={10}
          onPress={() => router.push('/price-alerts')}
          style={fades()}
        >
          <IconBell size={20} color={colors.green} />
        </Pressable>
      )}
      {unread > 0 && (
        <TextLink
          role="button"
          title={t('account.notifications.readAll')}
          disabled={readAll.busy}
          onPress={askToReadAll}
        />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  tabs: { paddingHorizontal: spacing.lg, paddingTop: spacing.lg, paddingBottom: spacing.sm },
  tools: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg, paddingHorizontal: spacing.sm },
})
