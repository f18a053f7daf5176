/*
 * Shows three tabs below the order form: open orders, order history and recent trades. Both order
 * lists are read for the whole account and narrowed to the chosen pair here, so an empty result
 * for the pair does not mean that the account has no orders. One shared list component handles
 * loading, failure, the empty text and the link to the page with all orders.
 */
import { router } from 'expo-router'
import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { UnderlineTabs } from '#/core/inputs/UnderlineTabs'
import { FULL_PAGE } from '#/core/lists/everyRow'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Text } from '#/core/ui/text'
import { RecentTradesPane } from '#/features/spot/trades/RecentTradesPane'
import { openOrdersQuery, orderHistoryQuery } from './orderListQueries'
import { OpenOrder, PastOrder } from './OrderRow'
import { isOfPair } from './orderRows'

/**
 * Cuts the rows, not the count on the tab: with 12 open orders the tab says 12 and ten rows are
 * drawn.
 */
const ROWS_SHOWN = 10
/**
 * The order of the keys is the order of the tabs on the screen.
 */
const tabs = {
  open: 'trading.orders.tabs.open',
  history: 'markets.forex.history',
  recent: 'trading.recentTrades.title',
} satisfies Record<string, TextKey>
type Tab = keyof typeof tabs

/** The user's orders on the chosen pair, and everybody's latest trades. */
export function SpotOrdersSection({ symbol }: { symbol: string }) {
  // Recent trades are chosen before the sign-in is checked, so they can be read without an
  // account. The other two tabs ask a signed-out user to log in.
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const [tab, setTab] = useState<Tab>('open')
  // "BTC/USDT" gives "BTC" and "USDT"; the trades pane wants them joined as "BTCUSDT".
  const [base = '', quote = ''] = symbol.split('/')

  // Open orders are read under every tab: their count stands there, too.
  const query = useAccountQuery(openOrdersQuery)
  const { data } = query
  // Before the first answer this is an empty list, and the count is 0.
  const orders = (data ?? []).filter((order) => isOfPair(order, symbol))

  return (
    <View style={styles.section}>
      <UnderlineTabs
        tabs={(Object.keys(tabs) as Tab[]).map((one) => ({
          value: one,
          label: t(tabs[one]),
          ...(one === 'open' && { count: orders.length }),
        }))}
        value={tab}
        onChange={setTab}
      />
      {tab === 'recent' ? (
        <RecentTradesPane symbol={base + quote} base={base} quote={quote} hideTitle />
      ) : !signedIn ? (
        <Empty text={t('trading.orders.loginToSee')} />
      ) : tab === 'open' ? (
        <OrderList
          query={query}
          scope="open"
          emptyKey="trading.orders.empty.openOrders"
          hasOthers={data !== undefined && data.length > 0}
        >
          {orders.map((order) => (
            <OpenOrder key={order.id} order={order} quote={quote} />
          ))}
        </OrderList>
      ) : (
        <OrderHistory symbol={symbol} />
      )}
    </View>
  )
}

/**
 * Unlike the open orders, the history is a single page, so what is filtered here may be
 * incomplete.
 */
function OrderHistory({ symbol }: { symbol: string }) {
  const query = useAccountQuery(orderHistoryQuery)
  const { data = [] } = query
  const orders = data.filter((order) => isOfPair(order, symbol))
  // Newer orders of other pairs may fill the page, and hide older ones of this pair.
  const isCut = data.length >= FULL_PAGE
  // When the page is full and holds nothing of this pair, the empty text would be a false claim.
  // It is left out, and the link alone is shown.
  return (
    <OrderList
      query={query}
      scope="history"
      emptyKey={isCut ? undefined : 'trading.orders.noHistory'}
      hasOthers={isCut}
    >
      {orders.map((order) => (
        <PastOrder key={order.id} order={order} />
      ))}
    </OrderList>
  )
}

interface OrderListProps {
  query: Reading<unknown>
  scope: 'open' | 'history'
  /**
   * Undefined when nobody can say that there are no orders.
   */
  emptyKey: TextKey | undefined
  /** There may be more on the page with all orders: the link to it is shown also without rows. */
  hasOthers: boolean
  /**
   * An array, not just any node, because its length decides about emptiness and its first rows are
   * sliced off.
   */
  children: ReactNode[]
}

/**
 * Emptiness is judged by the rows of this pair, not by the query's data. If the account has orders
 * on ETH alone, a failed reload under BTC offers a retry instead of keeping an empty list.
 */
function OrderList({ query, scope, emptyKey, hasOthers, children }: OrderListProps) {
  const { t } = useTranslation()
  const isEmpty = children.length === 0
  return (
    <QueryView query={query} isEmpty={() => isEmpty}>
      {() => (
        <View>
          {isEmpty ? emptyKey && <Empty text={t(emptyKey)} /> : children.slice(0, ROWS_SHOWN)}
          {(!isEmpty || hasOthers) && (
            <Pressable
              role="link"
              onPress={() => router.push(`/orders?tab=spot&scope=${scope}`)}
              style={fades(styles.more)}
            >
              <Text style={styles.moreText}>{t('trading.orders.viewMore')} →</Text>
            </Pressable>
          )}
        </View>
      )}
    </QueryView>
  )
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: spacing.md, paddingBottom: spacing.xl },
  more: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  moreText: { color: colors.textSecondary, fontSize: 13, fontFamily: type.displayMedium },
})
