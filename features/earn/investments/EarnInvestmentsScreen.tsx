/*
 * Shows the stakes that still run for one plan, with a summary above them. One query reads all
 * orders; they are split by plan first, and the summary gets that whole part while the list takes
 * just the active ones. Changing the plan therefore needs no new request.
 */
import { useState } from 'react'
import { View } from 'react-native'
import { List } from '#/core/lists/List'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { EarnOrderCard } from '#/features/earn/EarnOrderCard'
import { ACTIVE } from '#/features/earn/earnOrderRules'
import { EarnPage, EarnPlanTabs, EarnSectionLabel, listStyles } from '#/features/earn/EarnPage'
import { earnOrdersQuery } from '#/features/earn/earnQueries'
import { MINING, STAKING, type PlanType } from '#/features/earn/earnRecords'
import { EarnSummary } from './EarnSummary'
import { OrderActions } from './OrderActions'

export function EarnInvestmentsScreen() {
  const { t } = useTranslation()
  return (
    <EarnPage title={t('earn.myEarn')}>
      <Investments />
    </EarnPage>
  )
}

function Investments() {
  const { t } = useTranslation()
  const [plan, setPlan] = useState<PlanType>(STAKING)
  const query = useAccountQuery(earnOrdersQuery)
  const refreshControl = usePullToRefresh([earnOrdersQuery])
  // Ended orders stay in here, because the summary counts what they earned. Before the data
  // arrives this is an empty list, so the list shows its empty slot, where QueryView is given the
  // query and the skeleton for loading.
  const orders = query.data?.filter(({ planType }) => planType === plan) ?? []
  // An order without a usable id is keyed by its place in the list and gets no actions, since
  // redeeming and claiming both send the id. The summary is left out when the plan has no orders
  // at all, but it stays when all of them have ended.
  return (
    <List
      items={orders.filter(({ status }) => status === ACTIVE)}
      keyOf={({ id }, index) => (Number.isFinite(id) ? String(id) : `row ${index}`)}
      rowHeight={190}
      choice={String(plan)}
      refreshControl={refreshControl}
      contentStyle={listStyles.content}
      header={
        <View style={listStyles.header}>
          <EarnPlanTabs value={plan} onChange={setPlan} />
          {orders.length > 0 && <EarnSummary orders={orders} planType={plan} />}
          <EarnSectionLabel>{t('earn.currentInvestments')}</EarnSectionLabel>
        </View>
      }
      empty={
        <QueryView
          query={query}
          loading={<SkeletonList flush rows={6} />}
          empty={t(plan === MINING ? 'earn.noActiveMining' : 'earn.noActiveOrders')}
        />
      }
      renderItem={(order) => (
        <View style={listStyles.card}>
          <EarnOrderCard
            order={order}
            actions={Number.isFinite(order.id) && <OrderActions order={order} />}
          />
        </View>
      )}
    />
  )
}
