/*
 * Puts the dashboard together from its cards and refreshes them on a pull. `Dashboard` owns the
 * one switch for hidden sums and hands it to the balance, portfolio and transaction cards, so a
 * press on the first card changes all three.
 */
import { useState } from 'react'
import { useSession } from '#/core/session/session'
import { WithUser } from '#/core/session/WithUser'
import { useTranslation } from '#/core/texts/i18n'
import { refetchAll, usePullToRefresh } from '#/core/ui/pullToRefresh'
import { AccountPage } from '#/features/account/AccountPage'
import { PortfolioCard } from '#/features/account/PortfolioCard'
import { AccountCard, SecurityCard } from './AccountCards'
import { BalanceCard } from './BalanceCards'
import { recentEntriesQuery, recentOrdersQuery, todayPnlQuery } from './dashboardQueries'
import { RecentOrders, RecentTransactions } from './RecentCards'

/**
 * A query read by a new card has to be added here if a pull should refetch it.
 */
const pulled = [recentOrdersQuery, recentEntriesQuery, todayPnlQuery]

export function DashboardScreen() {
  const { t } = useTranslation()
  const refreshUser = useSession((session) => session.refreshUser)
  const pull = usePullToRefresh(() => {
    // The user is refreshed alongside: `void` drops that promise, so the one returned covers only
    // the queries in `pulled`.
    void refreshUser()
    return refetchAll(pulled)
  })
  return (
    <AccountPage
      title={t('account.profile.tabs.dashboard')}
      signedOut={t('mobile.dashboard.loginTitle')}
      readsUser={false}
      refreshControl={pull}
    >
      <Dashboard />
    </AccountPage>
  )
}

function Dashboard() {
  // Kept only while this component is mounted, so the sums are shown again after a new mount.
  const [hidden, setHidden] = useState(false)
  return (
    <>
      <BalanceCard hidden={hidden} onHide={() => setHidden(!hidden)} />
      <PortfolioCard hidden={hidden} />
      <RecentOrders />
      <RecentTransactions hidden={hidden} />
      <WithUser>
        <SecurityCard />
        <AccountCard />
      </WithUser>
    </>
  )
}
