/*
 * Reads the user's orders page by page and shows them under four tabs. The processing tab has a
 * query of its own, answered by the exchange with running orders; the other three share one query
 * of every order and filter its rows in the app. Running orders among the loaded rows also get a
 * count of unread chat messages, which each card looks up by order id. The list waits behind a
 * sign-in gate and a loaded user.
 */
import { useQueryClient } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useReturn } from '#/core/actions/useReturn'
import { readText } from '#/core/answers/readAnswer'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useSession } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { WithUser } from '#/core/session/WithUser'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Empty } from '#/core/ui/states'
import { P2PPage } from '#/features/p2p/P2PPage'
import {
  countedIds,
  myOrdersQuery,
  ofTab,
  orderTabs,
  runningOf,
  unreadQuery,
  type OrderTab,
} from './myOrders'
import { OrderCard } from './OrderCard'

/** The user's orders with other people. */
export function P2PMyOrdersScreen() {
  const { t } = useTranslation()
  const title = t('p2p.myOrders.title')
  return (
    <SignedOutGate variant="p2p" headerTitle={title} title={t('p2p.myOrders.loginTitle')}>
      <P2PPage title={title}>
        {/* Some rows tell only by the user's id whether the user buys or sells. */}
        <WithUser alone>
          <MyOrders />
        </WithUser>
      </P2PPage>
    </SignedOutGate>
  )
}

function MyOrders() {
  const { t } = useTranslation()
  const [tab, setTab] = useState<OrderTab>('all')
  // The id is part of the query key, so another account never gets these cached rows, and the row
  // mapping needs it to tell buyer from seller.
  const userId = useSession(({ user }) => readText(user?.id))
  const cache = useQueryClient()
  const everyOrder = myOrdersQuery(userId, undefined)
  // The seed is dated 0, the start of the epoch, so it counts as long out of date and doesn't pass
  // for the exchange's own answer.
  const runningOrders = {
    ...myOrdersQuery(userId, 'running'),
    // What the other tabs have read already shows at once, also without a connection.
    initialData: () => runningOf(cache.getQueryData(everyOrder.queryKey)),
    initialDataUpdatedAt: 0,
  }
  const query = useLongList(tab === 'processing' ? runningOrders : everyOrder)
  // Pages are fetched by number. If an order is added ahead of the others between two reads, the
  // 20th row becomes the 21st and comes again on page 2, which would give two rows the same key.
  const rows = query.data && withoutRepeats(query.data.pages.flat(), ({ id }) => id)
  // Taken from the rows before the tab filters them, so the counts don't depend on what the
  // completed and cancelled tabs leave over.
  const counted = countedIds(rows ?? [])
  const unread = useAccountQuery(unreadQuery(counted), counted.length > 0)
  // The user may have read messages in an order's chat meanwhile.
  useReturn(() => {
    // In TanStack Query `refetch` runs even a query that is disabled, so the condition has to be
    // repeated here.
    if (counted.length > 0) void unread.refetch()
  })
  const names: Record<OrderTab, string> = {
    all: t('p2p.myOrders.tab.all'),
    processing: t('p2p.appeals.status.pending'),
    completed: t('p2p.myOrders.tab.completed'),
    cancelled: t('p2p.myOrders.tab.cancelled'),
  }
  // The completed and cancelled tabs filter what has been loaded: a page of 20 with two cancelled
  // orders gives two rows there. Before the first answer `items` is undefined, not an empty list.
  return (
    <>
      <View style={styles.tabs}>
        <Segmented
          fitted
          options={orderTabs.map((value) => ({ value, label: names[value] }))}
          value={tab}
          onChange={setTab}
        />
      </View>
      <PagedList
        query={query}
        items={rows && ofTab(rows, tab)}
        keyOf={({ id }) => id}
        renderItem={(row) => <OrderCard row={row} unread={unread.data?.[row.id] ?? 0} />}
        rowHeight={150}
        choice={tab}
        reasonOr={t('p2p.myOrders.loadFailed')}
        empty={
          <Empty
            title={t('p2p.myOrders.empty')}
            text={t('p2p.myOrders.emptyDesc')}
            actionLabel={t('p2p.myOrders.browse')}
            onAction={() => router.push('/p2p')}
          />
        }
        contentStyle={styles.list}
      />
    </>
  )
}

const styles = StyleSheet.create({
  tabs: { paddingHorizontal: spacing.lg, paddingTop: spacing.lg, paddingBottom: spacing.sm },
  list: { paddingHorizontal: spacing.lg, paddingTop: spacing.sm },
})
