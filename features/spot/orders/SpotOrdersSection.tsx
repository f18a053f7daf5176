import { useIsFetching, useQuery, useQueryClient, type QueryKey } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useEffect, useMemo, useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { UnderlineTabs } from '#/core/inputs/UnderlineTabs'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Empty, LoadFailed, Loading } from '#/core/ui/states'
import { RecentTradesPane } from '#/features/spot/trades/RecentTradesPane'
import type { ChartPriceLine } from '#/market-data/CandleChart'
import { orderLines } from './orderLines'
import { openOrdersQuery, orderHistoryQuery } from './orderListQueries'
import { OpenOrder, PastOrder } from './OrderRow'
import { isOfPair } from './orderRows'

const ROWS_SHOWN = 10
const tabs = {
  open: 'trading.orders.tabs.open',
  history: 'markets.forex.history',
  recent: 'trading.recentTrades.title',
}
type Tab = keyof typeof tabs

interface SpotOrdersSectionProps {
  symbol: string
  /** The open orders as lines for the pair's chart. */
  onLines: (lines: ChartPriceLine[]) => void
}

/** One's own orders on the chosen pair, and what everybody else trades. */
export function SpotOrdersSection({ symbol, onLines }: SpotOrdersSectionProps) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const [tab, setTab] = useState<Tab>('open')
  const [base = '', quote = ''] = symbol.split('/')

  // Asked for under every tab: the chart and the count need them, too.
  const { data, isPending, isError } = useQuery({ ...openOrdersQuery, enabled: signedIn })
  const orders = useMemo(
    () => (signedIn ? (data ?? []).filter((order) => isOfPair(order, symbol)) : []),
    [data, signedIn, symbol],
  )
  const lines = useMemo(() => orderLines(orders), [orders])
  useEffect(() => onLines(lines), [lines, onLines])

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
          isPending={isPending}
          isError={isError}
          queryKey={openOrdersQuery.queryKey}
          scope="open"
          emptyKey="trading.orders.empty.openOrders"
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

function OrderHistory({ symbol }: { symbol: string }) {
  const { data, isPending, isError } = useQuery(orderHistoryQuery)
  const orders = (data ?? []).filter((order) => isOfPair(order, symbol))
  return (
    <OrderList
      isPending={isPending}
      isError={isError}
      queryKey={orderHistoryQuery.queryKey}
      scope="history"
      emptyKey="trading.orders.noHistory"
    >
      {orders.slice(0, ROWS_SHOWN).map((order) => (
        <PastOrder key={order.id} order={order} />
      ))}
    </OrderList>
  )
}

interface OrderListProps {
  isPending: boolean
  isError: boolean
  queryKey: QueryKey
  scope: 'open' | 'history'
  emptyKey: string
  children: ReactNode[]
}

/** Nothing loaded yet, nothing there and nothing to be had are three different things to somebody with an order. */
function OrderList({ isPending, isError, queryKey, scope, emptyKey, children }: OrderListProps) {
  const { t } = useTranslation()
  const [shown, setShown] = useState(ROWS_SHOWN)
  if (children.length > 0)
    return (
      <View>
        {children.slice(0, shown)}
        {children.length > shown && (
          <Button
            variant="outline"
            size="sm"
            title={t('common.viewMore')}
            onPress={() => setShown(shown + 2 * ROWS_SHOWN)}
            style={styles.reveal}
          />
        )}
        <Pressable
          role="link"
          onPress={() => router.push(`/orders?tab=spot&scope=${scope}`)}
          style={fades(styles.more)}
        >
          <Text maxFontSizeMultiplier={1.3} style={styles.moreText}>
            {t('trading.orders.viewMore')} →
          </Text>
        </Pressable>
      </View>
    )
  if (isPending) return <Loading />
  // An empty list of a moment ago does not say that an order placed since is not there.
  return isError ? <LoadFailure queryKey={queryKey} /> : <Empty text={t(emptyKey)} />
}

function LoadFailure({ queryKey }: { queryKey: QueryKey }) {
  const cache = useQueryClient()
  const isFetching = useIsFetching({ queryKey }) > 0
  return (
    <View style={styles.failure}>
      <LoadFailed retrying={isFetching} onRetry={() => void cache.refetchQueries({ queryKey })} />
    </View>
  )
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: spacing.md, paddingBottom: spacing.xl },
  reveal: { alignSelf: 'center', marginTop: spacing.md },
  more: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  moreText: { color: colors.textSecondary, fontSize: 13, fontFamily: type.displayMedium },
  failure: { paddingVertical: spacing.lg },
})
