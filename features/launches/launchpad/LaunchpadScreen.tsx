/*
 * Shows the token sales with their totals, filters and cards, and the way to the user's own
 * subscriptions. Projects come through `useProjects`, which also holds the filters, while the
 * orders are read separately and tell which projects the user has joined. One subscription form is
 * created here and passed to each card, so the cards share which panel is open. Signed-out
 * visitors see the same list, with a login card in place of the button to their subscriptions.
 */
import { router, Stack } from 'expo-router'
import { useEffect } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { LoginCard } from '#/core/gates/LoginCard'
import { IconFutures, IconMarkets, IconSearch } from '#/core/icons/icons'
import { FirstRows } from '#/core/lists/FirstRows'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Gathered } from '#/core/ui/Gathered'
import { Row } from '#/core/ui/layout'
import { refetchAll, usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { StatTiles } from '#/core/ui/StatTiles'
import { Body } from '#/core/ui/text'
import { ieoOrdersQuery, ieoProjectsQuery } from '#/features/launches/ieoQueries'
import { useIeoFavorites } from './favorites'
import { isFiltered, noFilters } from './filterRules'
import { HowItWorks } from './HowItWorks'
import { ProjectCard } from './ProjectCard'
import { ProjectFiltersBar } from './ProjectFiltersBar'
import { useIeoSubscribe } from './useIeoSubscribe'
import { useProjects } from './useProjects'

const openSubscriptions = () => router.push('/ieo-subscriptions')

export function LaunchpadScreen() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  // The totals are counted from `projects` and the cards drawn from `shown`, so that choosing a
  // filter leaves the totals alone.
  const { query, projects, shown, categories, filters, choose, sortAnew } = useProjects()
  const orders = useAccountQuery(ieoOrdersQuery)
  // Both lists are read before `sortAnew` is called, so that the new order rests on the fresh
  // data. The result of the reading goes back to the pull-to-refresh hook.
  const refreshControl = usePullToRefresh(async () => {
    const read = await refetchAll([ieoProjectsQuery, ieoOrdersQuery])
    sortAnew()
    return read
  })
  const form = useIeoSubscribe()
  // Starts loading the favorites on mount unless the store is ready already. `getState` reads the
  // store once, without making the whole screen render again when a star is pressed.
  useEffect(() => {
    const { ready, bootstrap } = useIeoFavorites.getState()
    if (!ready) void bootstrap()
  }, [])

  // A set, so that several orders for one project count once, and ids of 0 or below are left out:
  // orders for 7, 7 and 0 give just 7. When signed out it is empty, even if orders are still in
  // the cache.
  const mine = new Set(signedIn ? orders.data?.map(({ projectId }) => projectId).filter((id) => id > 0) : [])
  // '--' means that the list has not been read yet, as opposed to a real 0. For the user's own
  // projects `!signedIn` counts as read, so a visitor sees 0 instead of waiting for orders.
  const countOf = (list: unknown, count: number) => (list ? fmtAmount(count, 0) : '--')
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('home.default.quickActions.launchpad') }} />
      <ScrollView
        refreshControl={refreshControl}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
      >
        <Row style={styles.intro}>
          <IconFutures size={26} color={colors.green} />
          <Body style={styles.words}>{t('launchpad.subtitle')}</Body>
        </Row>
        <Gathered queries={[query, orders]} loading={<SkeletonList flush rows={6} />}>
          <StatTiles
            tiles={[
              { value: countOf(query.data, projects.length), label: t('earn.launchpad.projects') },
              {
                value: countOf(query.data, projects.filter(({ status }) => status === 'live').length),
                label: t('launchpad.statLive'),
              },
              {
                value: countOf(!signedIn || orders.data, mine.size),
                label: `${t('launchpad.statMine')}${signedIn ? ' ›' : ''}`,
                onPress: signedIn ? openSubscriptions : undefined,
              },
            ]}
          />
          <ProjectFiltersBar
            filters={filters}
            categories={categories}
            onChange={(next) => choose({ ...filters, ...next })}
          />
          <QueryView query={query} loading={<SkeletonList flush rows={6} />}>
            {() => {
              // The check is on the filtered list, so no rows can mean either that nothing matches
              // or that there are no projects.
              if (shown.length > 0)
                return (
                  <FirstRows items={shown}>
                    {(project) => (
                      <ProjectCard
                        key={project.id}
                        project={project}
                        isSubscribed={mine.has(project.id)}
                        form={form}
                      />
                    )}
                  </FirstRows>
                )
              // With a filter set, the empty state offers to clear it, which puts `noFilters` back
              // as a whole. Without one there is nothing to clear, so it just says that there are
              // no projects.
              return isFiltered(filters) ? (
                <Empty
                  icon={<IconSearch size={28} />}
                  title={t('launchpad.noMatchTitle')}
                  text={t('launchpad.noMatch')}
                  actionLabel={t('launchpad.clearFilters')}
                  onAction={() => choose(noFilters)}
                />
              ) : (
                <Empty icon={<IconMarkets size={28} />} text={t('launchpad.noProjects')} />
              )
            }}
          </QueryView>
          <HowItWorks />
          {signedIn ? (
            <Button
              variant="outline"
              title={t('launchpad.viewMySubscriptions')}
              onPress={openSubscriptions}
            />
          ) : (
            <LoginCard text={t('launchpad.loginPrompt')} />
          )}
        </Gathered>
      </ScrollView>
    </Screen>
  )
}

const styles = StyleSheet.create({
  content: { gap: spacing.md, padding: spacing.lg },
  intro: { gap: spacing.md },
  words: { flex: 1, color: colors.textSecondary },
})
