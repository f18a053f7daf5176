/*
 * Draws a page with two tabs, products and orders, behind a sign-in gate. One List serves both:
 * the products pass through `shownProducts`, `filterProducts` and `groupProducts` on each render,
 * while the orders go in as they were read. A product card hands its product to the form of
 * `useDualSubscribe`, which opens the sheet. That form is held here, beside the list, so the
 * cards, the sheet and the outcome bar share one state.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { spotBalancesQuery } from '#/core/balances/wallets'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { List } from '#/core/lists/List'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { isFirstRead, QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Empty, Outcome } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { DualFaq } from './DualFaq'
import { DualFilterRows } from './DualFilterRows'
import { DualOrderCard } from './DualOrderCard'
import { DualProductCard } from './DualProductCard'
import { dualOrdersQuery, dualProductsQuery, useFreshPrices } from './dualQueries'
import type { DualOrder } from './dualRecords'
import { filterProducts, groupProducts, noDualFilters, shownProducts, type ListedProduct } from './dualRules'
import { DualSubscribeSheet } from './DualSubscribeSheet'
import { useDualSubscribe } from './useDualSubscribe'

export function DualScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate variant="rewards" headerTitle={t('dual.title')} title={t('dual.signInTitle')}>
      <DualInner />
    </SignedOutGate>
  )
}

type Tab = 'products' | 'orders'

function DualInner() {
  const { t } = useTranslation()
  const [tab, setTab] = useState<Tab>('products')
  // Kept here and not in the filter rows: those leave the tree on the orders tab, and the choices
  // are still there when the user comes back.
  const [filters, setFilters] = useState(noDualFilters)
  // Both queries run on either tab. The order cards need the products too, to find their own by
  // `productId`; the card gets undefined once the product has left the list.
  const products = useAccountQuery(dualProductsQuery)
  const orders = useAccountQuery(dualOrdersQuery)
  useFreshPrices()
  const form = useDualSubscribe()
  // The balances are read again as well, because the sheet takes its available amount from them.
  const refreshControl = usePullToRefresh([dualProductsQuery, dualOrdersQuery, spotBalancesQuery])

  // Counted before the filters apply. If three products are shown and none matches, the filter
  // rows stay and the empty text offers a reset; only a count of 0 here means that there are no
  // products.
  const shown = shownProducts(products.data ?? [])
  // The two kinds of row are told apart by the key `product`, which an order lacks (it has
  // `productId`). The same test picks the card and the prefix of the list key, so product 7 and
  // order 7 never share a key.
  const items: (ListedProduct | DualOrder)[] =
    tab === 'products' ? groupProducts(filterProducts(shown, filters)) : (orders.data ?? [])
  // The outcome bar waits until the sheet is closed, since an open sheet shows the form's problem
  // itself. Showing both would tell the same message twice.
  return (
    <Screen edges={['bottom']}>
      <List
        items={items}
        keyOf={(item) => ('product' in item ? `product ${String(item.product.id)}` : `order ${item.id}`)}
        rowHeight={tab === 'products' ? 330 : 190}
        choice={tab}
        refreshControl={refreshControl}
        contentStyle={styles.content}
        header={
          <View style={styles.header}>
            <Segmented<Tab>
              value={tab}
              onChange={setTab}
              options={[
                { value: 'products', label: t('dual.tabProducts') },
                { value: 'orders', label: t('dual.tabOrders') },
              ]}
            />
            {tab === 'products' && shown.length > 1 && (
              <DualFilterRows products={shown} filters={filters} onChange={setFilters} />
            )}
          </View>
        }
        empty={
          tab === 'orders' ? (
            <QueryView
              query={orders}
              empty={<Empty title={t('dual.noOrders')} text={t('dual.noOrdersDesc')} />}
            />
          ) : (
            <QueryView
              query={products}
              empty={
                shown.length === 0 ? (
                  <Empty title={t('dual.noProducts')} text={t('dual.noProductsDesc')} />
                ) : (
                  <Empty
                    text={t('dual.noMatch')}
                    actionLabel={t('dual.resetFilters')}
                    onAction={() => setFilters(noDualFilters)}
                  />
                )
              }
            />
          )
        }
        footer={isFirstRead(products) ? null : <DualFaq />}
        renderItem={(item) => (
          <View style={styles.item}>
            {'product' in item ? (
              <>
                {item.groupOf !== undefined && <GroupHeader coin={item.product.coin} count={item.groupOf} />}
                <DualProductCard product={item.product} onSubscribe={form.open} />
              </>
            ) : (
              <DualOrderCard order={item} product={products.data?.find(({ id }) => id === item.productId)} />
            )}
          </View>
        )}
      />
      {!form.isOpen && (form.problem !== '' || form.success !== '') && (
        <View style={styles.outcome}>
          <Outcome of={form} />
        </View>
      )}
      <DualSubscribeSheet form={form} />
    </Screen>
  )
}

/**
 * Stands above the first product of a group. The count is taken after filtering: if two of five
 * BTC products match, it reads (2). With one coin left in the list `groupOf` is undefined, and no
 * header is drawn.
 */
function GroupHeader({ coin, count }: { coin: string; count: number }) {
  return (
    <Row style={styles.group}>
      <CoinLogo coin={coin} size={20} />
      <Body style={styles.groupCoin}>{coin}</Body>
      <Label>{`(${count})`}</Label>
    </Row>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg },
  header: { gap: spacing.md, paddingBottom: spacing.md },
  item: { gap: spacing.md, paddingBottom: spacing.md },
  group: { gap: spacing.sm, paddingTop: spacing.xs },
  groupCoin: { fontFamily: type.sansBold },
  outcome: {
    padding: spacing.md,
    backgroundColor: colors.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
})
