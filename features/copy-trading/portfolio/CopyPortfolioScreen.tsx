/*
 * Shows the traders that a signed-in user follows, below a summary of the whole copy account. The
 * list comes page by page from `followPagesQuery`, while the summary reads the account overview
 * and the orders from the shared query cache. `Gathered` waits for the list and the overview
 * together, and one refetch renews all of them, so that the list and the figures above it don't
 * drift apart.
 */
import { usePrefetchQuery, useQueryClient, type RefetchOptions } from '@tanstack/react-query'
import { router } from 'expo-router'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconCopy } from '#/core/icons/icons'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Disc } from '#/core/ui/layout'
import { isUnread } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { CopyPage } from '#/features/copy-trading/CopyPage'
import { accountOverviewQuery, copyOrdersQuery, QK } from '#/features/copy-trading/copyQueries'
import { FollowCard } from './FollowCard'
import { followPagesQuery } from './portfolioQueries'
import { PortfolioSummary } from './PortfolioSummary'

export function CopyPortfolioScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="trade"
      headerTitle={t('account.profile.portfolio')}
      title={t('copyTrading.portfolio.loginTitle')}
    >
      <Portfolio />
    </SignedOutGate>
  )
}

/**
 * Mounted only inside the gate, so that none of its queries starts before the gate lets the user
 * through.
 */
function Portfolio() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const query = useLongList(followPagesQuery)
  const overview = useAccountQuery(accountOverviewQuery)
  // `PortfolioSummary` needs the orders, but is rendered only after the first try to read the list.
  usePrefetchQuery(copyOrdersQuery)
  const follows = query.data?.pages.flatMap(({ rows }) => rows)
  // Replaces the list's own `refetch` below, because that one would leave the summary with old
  // figures. Keys match by prefix, and `active` limits the renewal to queries that a mounted
  // component is using. The promise settles only when the list and both groups are done, or as
  // soon as one rejects.
  const refetch = (options?: RefetchOptions) =>
    Promise.all([
      query.refetch(options),
      ...[QK.orders, QK.account].map((queryKey) =>
        cache.refetchQueries({ queryKey, type: 'active' }, options),
      ),
    ])
  // An empty list is still truthy, so the summary also stands above the empty state. Repeats are
  // removed by `id`, which is the row key too: a follow that moves to another page between two
  // requests would otherwise appear twice.
  return (
    <CopyPage title={t('account.profile.portfolio')}>
      <Gathered queries={[query, overview]} loading={<SkeletonList rows={6} />}>
        <PagedList
          query={{ ...query, refetch }}
          items={follows && withoutRepeats(follows, ({ id }) => id)}
          keyOf={({ id }) => id}
          renderItem={(follow) => <FollowCard follow={follow} />}
          rowHeight={130}
          header={follows || isUnread(query) ? <PortfolioSummary /> : null}
          empty={
            <Empty
              icon={
                <Disc size={56}>
                  <IconCopy size={24} color={colors.brand} />
                </Disc>
              }
              title={t('copyTrading.portfolio.emptyTitle')}
              text={t('copyTrading.portfolio.emptyBody')}
              actionLabel={t('copyTrading.desk.exploreTraders')}
              onAction={() => router.push('/copy-trading/leaderboard')}
            />
          }
        />
      </Gathered>
    </CopyPage>
  )
}
