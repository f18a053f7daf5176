/*
 * Shows the earn products of one plan as a searchable, sortable list of cards from which the user
 * subscribes. The products narrow in two steps: `filter` cuts the query's answer down to the plan,
 * and the user's filters cut the plan down to the cards shown. The figures, the filter controls,
 * the best rate and the subscribe form work on the whole plan, so searching does not alter them.
 * Filters live in component state for drawing and in `savedListFilters` for the next visit, and
 * `change` writes both.
 */
import { useQuery } from '@tanstack/react-query'
import { useState, type ReactElement } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { Chips } from '#/core/inputs/Chips'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { List } from '#/core/lists/List'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { listStyles } from '#/features/earn/EarnPage'
import { earnBalancesQuery, earnProductsQuery } from '#/features/earn/earnQueries'
import { isFlexible, isLocked, type EarnProduct } from '#/features/earn/earnRecords'
import { ProductCard } from './ProductCard'
import {
  bestRate,
  coinsOf,
  heldOf,
  noFilters,
  savedListFilters,
  visibleProducts,
  type ListFilters,
} from './productRules'
import { useSubscribe } from './useSubscribe'

interface EarnProductListProps {
  /** Which of all products this list shows. */
  filter: (product: EarnProduct) => boolean
  /**
   * Shown when the plan itself has no products; filters that match nothing get a text and a reset
   * button instead.
   */
  emptyText: string
  /** The user's filters are kept under this name. */
  persistKey: 'staking' | 'mining'
  /** Stands above the list and scrolls with it. */
  header?: ReactElement
}

export function EarnProductList({ filter, emptyText, persistKey, header }: EarnProductListProps) {
  const { t } = useTranslation()
  const products = useQuery(earnProductsQuery)
  // Undefined until the balances arrive, and as long as it is, the cards leave their balance row
  // out.
  const balances = useAccountQuery(earnBalancesQuery).data
  const refreshControl = usePullToRefresh([earnProductsQuery])
  // An empty plan stands in while the query has no data, so the hooks below run on each render
  // alike. It also hides the filters.
  const plan = products.data?.filter(filter) ?? []
  // The form gets the whole plan: were it given the visible products, a search that hides the open
  // card would change the terms of an open question and close it.
  const form = useSubscribe(persistKey, plan)
  // The saved filters are read on the first render only, so a list that stays mounted must keep
  // its `persistKey`.
  const [filters, setFilters] = useState(savedListFilters.get(persistKey) ?? noFilters)

  // Lays the changed fields over the filters of this render: `{ search: 'btc' }` keeps coin, term
  // and order, while `noFilters` names each field and so resets them all. Two calls in one event
  // would both start from the same filters, and the second would undo the first.
  function change(next: Partial<ListFilters>) {
    const changed = { ...filters, ...next }
    savedListFilters.set(persistKey, changed)
    setFilters(changed)
  }

  // Taken from the plan, not from the cards shown. With yearly rates of 12 and 8, a search that
  // leaves only the 8 does not make it the best.
  const best = bestRate(plan)
  return (
    <List
      items={visibleProducts(plan, filters)}
      keyOf={({ id }) => String(id)}
      rowHeight={420}
      refreshControl={refreshControl}
      contentStyle={listStyles.content}
      header={
        <View style={listStyles.header}>
          {header}
          {plan.length > 0 && <Filters plan={plan} filters={filters} onChange={change} />}
        </View>
      }
      empty={
        <QueryView
          query={products}
          loading={<SkeletonList flush rows={6} />}
          empty={
            plan.length === 0 ? (
              emptyText
            ) : (
              // A kept filter may find nothing any more, and its own control may be gone.
              <Empty
                text={t('earn.noMatch')}
                actionLabel={t('dual.resetFilters')}
                onAction={() => change(noFilters)}
              />
            )
          }
        />
      }
      renderItem={(product) => (
        <View style={listStyles.card}>
          <ProductCard
            product={product}
            best={best}
            held={balances && heldOf(balances, product.coin)}
            form={form}
          />
        </View>
      )}
    />
  )
}

interface FiltersProps {
  plan: readonly EarnProduct[]
  filters: ListFilters
  onChange: (next: Partial<ListFilters>) => void
}

/**
 * Offers a control only where there is something to choose: coin chips from two coins, sorting
 * from two products, and the term switch when the plan has both flexible and locked ones.
 */
function Filters({ plan, filters, onChange }: FiltersProps) {
  const { t } = useTranslation()
  // Coins come in order of first appearance, and different spellings count as different coins,
  // just as `visibleProducts` compares them.
  const coins = coinsOf(plan)
  return (
    <>
      <Row style={styles.tiles}>
        <StatPill label={t('earn.page.bestApy')} value={`${fmtAmount(bestRate(plan), 1)}%`} accent />
        <StatPill label={t('earn.page.products')} value={String(plan.length)} />
        <StatPill label={t('earn.page.coins')} value={String(coins.length)} />
      </Row>
      <SearchInput
        clears
        placeholder={t('earn.searchProducts')}
        value={filters.search}
        onChangeText={(search) => onChange({ search })}
      />
      {coins.length > 1 && (
        <Chips
          look="gold"
          value={filters.coinFilter}
          onChange={(coinFilter) => onChange({ coinFilter })}
          options={[
            { value: 'all', label: t('earn.loans.filterAll') },
            ...coins.map((coin) => ({ value: coin, label: coin })),
          ]}
        />
      )}
      {plan.length > 1 && (
        <Chips<ListFilters['sortBy']>
          value={filters.sortBy}
          onChange={(sortBy) => onChange({ sortBy })}
          options={[
            { value: 'apy-desc', label: t('earn.sortApyHigh', 'APY ↓') },
            { value: 'apy-asc', label: t('earn.sortApyLow', 'APY ↑') },
            { value: 'term', label: t('earn.sortTerm', 'Term') },
            { value: 'min', label: t('earn.sortMin', 'Min') },
          ]}
        />
      )}
      {plan.some(isFlexible) && plan.some(isLocked) && (
        <Segmented<ListFilters['term']>
          compact
          value={filters.term}
          onChange={(term) => onChange({ term })}
          options={[
            { value: 'all', label: t('earn.loans.filterAll') },
            { value: 'flexible', label: t('earn.page.flexible') },
            { value: 'locked', label: t('earn.page.locked') },
          ]}
        />
      )}
    </>
  )
}

function StatPill({ label, value, accent = false }: { label: string; value: string; accent?: boolean }) {
  return (
    <View style={styles.tile}>
      <Num fits size={18} style={accent && styles.accent}>
        {value}
      </Num>
      <Label fits style={styles.tileLabel}>
        {label}
      </Label>
    </View>
  )
}

const styles = StyleSheet.create({
  tiles: { gap: spacing.sm },
  tile: {
    flex: 1,
    gap: 2,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  tileLabel: { fontSize: 10, letterSpacing: 0.6, textTransform: 'uppercase' },
  accent: { color: colors.gold },
})
