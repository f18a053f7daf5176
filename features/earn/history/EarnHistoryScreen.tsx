/*
 * Shows the orders that have ended as an endless list with filters, and shares them as text. Pages
 * come from the server unfiltered; they are joined, freed of repeats and only then filtered on the
 * phone. History holds the filters, the header changes them, and list and export both use the same
 * filtered orders.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { useState } from 'react'
import { View } from 'react-native'
import { Chips } from '#/core/inputs/Chips'
import { nextPage } from '#/core/lists/nextPage'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { shareText } from '#/core/platform/shareText'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { TextLink } from '#/core/ui/TextLink'
import { useAfterRender } from '#/core/ui/useAfterRender'
import { EarnOrderCard } from '#/features/earn/EarnOrderCard'
import { EarnHero, EarnPage, EarnPlanTabs, EarnSectionLabel, listStyles } from '#/features/earn/EarnPage'
import { eachOnce, fetchOrders } from '#/features/earn/earnQueries'
import { MINING, STAKING, type EarnOrder } from '#/features/earn/earnRecords'
import { EARN_HISTORY_PAGE_SIZE, exportText, pastOrders, type PastFilters } from './historyRules'

/**
 * Its key differs from that of the query that reads all orders at once, because the cached data
 * has another shape: pages with rows and a total instead of a flat list.
 */
const earnHistoryQuery = infiniteQueryOptions({
  queryKey: ['earn', 'orders-history'],
  queryFn: ({ pageParam }) => fetchOrders(pageParam, EARN_HISTORY_PAGE_SIZE),
  initialPageParam: 1,
  // The choice is made from all pages read so far, not just the last one.
  getNextPageParam: (_last, pages) => nextPage(pages, EARN_HISTORY_PAGE_SIZE),
  meta: { money: true },
})

export function EarnHistoryScreen() {
  const { t } = useTranslation()
  return (
    <EarnPage title={t('earn.giftCards.tabHistory')}>
      <History />
    </EarnPage>
  )
}

function History() {
  const { t } = useTranslation()
  const query = useLongList(earnHistoryQuery)
  // A change of filter starts no new request, since the filters are not part of the query key.
  const [filters, setFilters] = useState<PastFilters>({ plan: STAKING, status: 'all', period: 0 })
  // Date.now is handed over uncalled, so React runs it once on mounting. The age limit then stays
  // put while the screen is open, and no order drops out between two renders.
  const [openedAt] = useState(Date.now)
  const pages = query.data?.pages
  // Stays undefined until the first page is there, which keeps loading apart from an empty result.
  // Repeats go first, because an order can move to the next page while pages are being read.
  const orders = pages && pastOrders(eachOnce(pages.flatMap(({ rows }) => rows)), filters, openedAt)
  // An order without a usable id is keyed by its date. The filters go in as text, so equal filters
  // give an equal choice.
  return (
    <PagedList
      query={query}
      items={orders}
      keyOf={({ id, createDate }) => (Number.isFinite(id) ? String(id) : createDate)}
      rowHeight={180}
      choice={JSON.stringify(filters)}
      contentStyle={listStyles.content}
      empty={t(filters.plan === MINING ? 'earn.noMiningHistory' : 'earn.noHistory')}
      header={
        <Header
          filters={filters}
          onChange={(next) => setFilters((now) => ({ ...now, ...next }))}
          orders={orders ?? []}
        />
      }
      renderItem={(order) => (
        <View style={listStyles.card}>
          <EarnOrderCard order={order} />
        </View>
      )}
    />
  )
}

interface HeaderProps {
  filters: PastFilters
  /**
   * Takes just the changed fields; History merges them into the filters it has.
   */
  onChange: (next: Partial<PastFilters>) => void
  /**
   * The loaded orders that pass the filters, so the export leaves out pages not read yet.
   */
  orders: readonly EarnOrder[]
}

function Header({ filters, onChange, orders }: HeaderProps) {
  const { t } = useTranslation()
  // Without a message, since browsers also report a closed share sheet as a failure.
  const onExport = useAfterRender(() => void shareText(exportText(orders, t)).catch(() => {}))
  // The chips work with text, so the period is turned into a string and back into a number. Export
  // is disabled while there is nothing to write.
  return (
    <View style={listStyles.header}>
      <EarnHero title={t('earn.historyHeroTitle')} subtitle={t('earn.historyHeroSubtitle')} />
      <EarnPlanTabs value={filters.plan} onChange={(plan) => onChange({ plan })} />
      <Row between>
        <EarnSectionLabel>{t('earn.pastOrders')}</EarnSectionLabel>
        <TextLink
          dims
          role="button"
          title={t('trading.orders.export')}
          disabled={orders.length === 0}
          onPress={onExport}
        />
      </Row>
      <Chips<PastFilters['status']>
        value={filters.status}
        onChange={(status) => onChange({ status })}
        options={[
          { value: 'all', label: t('earn.loans.filterAll') },
          { value: 'completed', label: t('earn.page.statusCompleted') },
          { value: 'cancelled', label: t('earn.page.statusCancelled') },
        ]}
      />
      <Chips
        value={String(filters.period)}
        onChange={(days) => onChange({ period: Number(days) })}
        options={[
          { value: '0', label: t('earn.page.allTime') },
          { value: '30', label: t('social.referral.leaderboard.period.30d') },
          { value: '90', label: t('social.referral.leaderboard.period.90d') },
        ]}
      />
    </View>
  )
}
