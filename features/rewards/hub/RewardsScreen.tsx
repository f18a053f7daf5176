/*
 * Puts the rewards page together behind a gate for signed-out users. One account query feeds it
 * all: the hero reads its data directly, while the sections below get it through `QueryView`,
 * which covers loading, failure and emptiness. A claim made in the tasks tab travels up through
 * `onClaimed` to raise a counter, and that counter mounts the celebration over the page. The
 * chosen tab, the filter and the search are held one level above the tabs.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { BadgesTab } from './BadgesTab'
import { CheckinStrip } from './CheckinStrip'
import { ClaimCelebration } from './ClaimCelebration'
import { HistoryTab } from './HistoryTab'
import { Reveal } from './Reveal'
import { RewardLinks } from './RewardLinks'
import { rewardsQuery } from './rewardQueries'
import type { RewardsOverview } from './rewardRecords'
import { isBlank, isClaimable, type TaskFilter } from './rewardRules'
import { RewardTabs, type RewardTab } from './RewardTabs'
import { TasksTab } from './TasksTab'
import { TreasureHero } from './TreasureHero'

export function RewardsScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="rewards"
      headerTitle={t('nav.commandPalette.page.rewards')}
      title={t('rewards.loginTitle')}
      message={t('rewards.loginSubtitle')}
    >
      <Rewards />
    </SignedOutGate>
  )
}

/**
 * A component apart from the gate, so its hooks, the account query among them, run just when the
 * gate renders its children.
 */
function Rewards() {
  const { t } = useTranslation()
  const rewards = useAccountQuery(rewardsQuery)
  const refreshControl = usePullToRefresh([rewardsQuery], { color: colors.gold })
  /** Grows with each reward that is claimed, so that the celebration begins anew; 0 once it has ended. */
  const [celebration, setCelebration] = useState(0)
  // Before there is data, or after a failed first load, `tasks` is empty and `totalPoints`
  // undefined. The hero stands outside `QueryView` and is drawn even then, with 0 of 0 tasks and
  // no points.
  const { tasks = [], totalPoints } = rewards.data ?? {}
  // The celebration sits beside the `ScrollView`, not in it, so it covers the screen and does not
  // scroll away. The first claim takes the counter from 0 to 1 and mounts it; a second claim
  // during the show makes it 2, and the new `key` mounts a fresh one. When it is done, 0 removes
  // it.
  return (
    <Screen edges={['bottom']}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl}
        contentContainerStyle={styles.content}
      >
        <Reveal>
          <TreasureHero
            points={totalPoints}
            claimable={tasks.filter(isClaimable).length}
            total={tasks.length}
          />
        </Reveal>
        <QueryView
          query={rewards}
          loading={<SkeletonList flush rows={6} />}
          failedText={t('rewards.loadFailed')}
          empty={t('rewards.noTasks')}
          isEmpty={isBlank}
        >
          {(overview) => <Overview overview={overview} onClaimed={() => setCelebration((now) => now + 1)} />}
        </QueryView>
      </ScrollView>
      {celebration > 0 && <ClaimCelebration key={celebration} onDone={() => setCelebration(0)} />}
    </Screen>
  )
}

function Overview({ overview, onClaimed }: { overview: RewardsOverview; onClaimed: () => void }) {
  // A tab that is not chosen is unmounted. With the filter and the search kept here and passed
  // down, a user who looks at the badges and comes back finds the tasks filtered as before. The
  // delays below grow from 30 to 90 ms down the page, so the sections rise one after another.
  const [tab, setTab] = useState<RewardTab>('tasks')
  const [filter, setFilter] = useState<TaskFilter>('all')
  const [search, setSearch] = useState('')
  return (
    <>
      <Reveal delay={30}>
        <CheckinStrip checkedDays={overview.checkedDays} />
      </Reveal>
      <Reveal delay={45}>
        <RewardTabs value={tab} onChange={setTab} />
      </Reveal>
      {tab === 'tasks' && (
        <TasksTab
          tasks={overview.tasks}
          filter={filter}
          onFilter={setFilter}
          search={search}
          onSearch={setSearch}
          onClaimed={onClaimed}
        />
      )}
      {tab === 'badges' && (
        <Reveal delay={55}>
          <BadgesTab badges={overview.badges} />
        </Reveal>
      )}
      {tab === 'history' && (
        <Reveal delay={55}>
          <HistoryTab history={overview.history} />
        </Reveal>
      )}
      <Reveal delay={90}>
        <RewardLinks />
      </Reveal>
    </>
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.md } })
