/*
 * Shows the copied orders of a signed-in user as one long list, with the realized profit above it
 * and a choice between all, open and closed orders. The pages of `copyOrderPagesQuery` are joined
 * and freed of repeats first, and both the sum and the list start from that result. The choice
 * narrows only the list: it is no part of the query, and the sum stays the same whichever segment
 * is chosen.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Empty } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { CopyPage } from '#/features/copy-trading/CopyPage'
import { copyOrderPagesQuery } from './copyOrderQueries'
import { OrderCard } from './OrderCard'

/**
 * The query hook sits in `CopyOrders`, so it runs only once the gate renders its children.
 */
export function CopyOrdersScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="orders"
      headerTitle={t('copyTrading.footer.orders')}
      title={t('copyTrading.orders.loginTitle')}
    >
      <CopyOrders />
    </SignedOutGate>
  )
}

type Filter = 'all' | 'open' | 'closed'

function CopyOrders() {
  const { t } = useTranslation()
  const [filter, setFilter] = useState<Filter>('all')
  const query = useLongList(copyOrderPagesQuery)
  const pages = query.data?.pages.flatMap(({ rows }) => rows)
  // Counted twice, an order that has moved to the next page would change the sum.
  const orders = pages && withoutRepeats(pages, ({ id }) => id)
  // Only status 1 counts: profits of 5 (status 1), -2 (status 1) and 3 (status 0) give 3. An empty
  // list gives 0, but before the first page is there `orders` is undefined and `--` is shown.
  const realized = fmtSignedPnl(
    orders?.reduce((sum, { status, profit }) => (status === 1 ? sum + profit : sum), 0),
  )
  // The list filter compares two booleans. Under `closed` the left one is false, so an order
  // passes whenever its status isn't 0, even if it isn't 1.
  return (
    <CopyPage title={t('copyTrading.footer.orders')}>
      <View style={styles.head}>
        <Row between>
          <Label style={styles.capitals}>{t('bots.monitor.realized')}</Label>
          <Num size={16} tone={pnlTone(realized.sign)}>
            {orders ? realized.text : '--'} USDT
          </Num>
        </Row>
        <Segmented<Filter>
          options={[
            { value: 'all', label: t('p2p.myOrders.tab.all') },
            { value: 'open', label: t('wallet.orders.sub.open') },
            { value: 'closed', label: t('copyTrading.closedOrders') },
          ]}
          value={filter}
          onChange={setFilter}
        />
      </View>
      <PagedList
        query={query}
        items={orders?.filter(({ status }) => filter === 'all' || (filter === 'open') === (status === 0))}
        keyOf={({ id }) => id}
        renderItem={(order) => <OrderCard order={order} />}
        rowHeight={118}
        choice={filter}
        empty={
          <Empty
            title={t('copyTrading.orders.empty')}
            text={t('copyTrading.orders.emptyDesc')}
            actionLabel={t('copyTrading.orders.browse')}
            onAction={() => router.push('/copy-trading/leaderboard')}
          />
        }
      />
    </CopyPage>
  )
}

const styles = StyleSheet.create({
  head: { gap: spacing.md, padding: spacing.lg, paddingBottom: spacing.md },
  capitals: { textTransform: 'uppercase' },
})
