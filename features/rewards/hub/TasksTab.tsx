/*
 * Shows the list of reward tasks with its explainers, search box, filter and claim buttons. The
 * caller holds the filter and the search text and gets each change back through callbacks, so this
 * code keeps no such state of its own. In each render the tasks are split into claimable and
 * claimed ones, and findTasks picks the rows to show. Rows claim single rewards, while the button
 * above them claims all ready ones in one run; both report to the same onClaimed.
 */
import { StyleSheet } from 'react-native'
import { fmtCoins } from '#/core/format/numbers'
import { IconBolt, IconEarn } from '#/core/icons/icons'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Empty } from '#/core/ui/states'
import { Label, Num, Title } from '#/core/ui/text'
import { ClaimButton } from './ClaimButton'
import { HowItWorks, RewardTypeExplainer } from './Explainers'
import { Reveal } from './Reveal'
import type { RewardTask } from './rewardRecords'
import { earnedSums, findTasks, isClaimable, paysMoney, type TaskFilter } from './rewardRules'
import { TaskRow } from './TaskRow'
import { useClaimAll } from './useClaims'

/**
 * The search box appears only above this number: four tasks show none, a fifth brings it.
 */
const FEW_TASKS = 4

interface TasksTabProps {
  tasks: RewardTask[]
  filter: TaskFilter
  onFilter: (filter: TaskFilter) => void
  search: string
  onSearch: (search: string) => void
  /**
   * Handed both to the "claim all" run and to each row, so it can be called after either kind of
   * claim.
   */
  onClaimed: () => void
}

export function TasksTab({ tasks, filter, onFilter, search, onSearch, onClaimed }: TasksTabProps) {
  const { t } = useTranslation()
  // Stands before the early return because React needs the same hooks to run in each render, also
  // when the list goes from empty to filled.
  const claimAll = useClaimAll(onClaimed)
  if (tasks.length === 0) return <Empty text={t('rewards.noTasks')} />

  // Taken from all tasks, not from the visible ones, so "claim all" also covers rewards that the
  // filter or the search hides at the moment.
  const ready = tasks.filter(isClaimable)
  const claimed = tasks.filter((task) => task.claimed)
  const visible = findTasks(tasks, filter, search)
  // A search text takes precedence over the filter in explaining an empty list. Without a search,
  // the 'all' filter keeps each task, and there is at least one here, so the last text is reached
  // for 'done' alone.
  const nothing =
    search.trim() !== ''
      ? t('rewards.noSearchMatch', { q: search.trim() })
      : filter === 'claimable'
        ? t('rewards.noClaimable')
        : t('rewards.noDone')
  // The delays grow down the page so that the parts appear in reading order; the third row gets
  // 170 + 55 * 2 = 280. The "claim all" button needs two ready rewards to show, but stays while a
  // run is busy, even if fewer are left by then.
  return (
    <>
      <Reveal delay={55}>
        <RewardTypeExplainer hasNonPoints={paysMoney(tasks)} />
      </Reveal>
      <Reveal delay={70}>
        <HowItWorks />
      </Reveal>
      <Reveal delay={90}>
        <Row style={styles.head}>
          <Title>{t('rewards.tasks')}</Title>
          <Active count={tasks.filter((task) => !task.completed && !task.claimed).length} />
          <Label style={styles.done}>
            {t('rewards.doneOfTotal', { done: claimed.length, total: tasks.length })}
          </Label>
        </Row>
      </Reveal>
      {tasks.length > FEW_TASKS && (
        <Reveal delay={105}>
          <SearchInput
            clears
            value={search}
            onChangeText={onSearch}
            placeholder={t('rewards.searchPlaceholder')}
          />
        </Reveal>
      )}
      <Reveal delay={120}>
        <Segmented<TaskFilter>
          value={filter}
          onChange={onFilter}
          options={[
            { value: 'all', label: t('common.all') },
            {
              value: 'claimable',
              label:
                ready.length > 0
                  ? t('rewards.filterClaimableN', { n: ready.length })
                  : t('launchpool.claimable'),
            },
            { value: 'done', label: t('rewards.filterDone') },
          ]}
        />
      </Reveal>
      {(ready.length > 1 || claimAll.busy) && (
        <Reveal delay={135}>
          <ClaimButton
            title={t('rewards.claimAllN', { n: ready.length })}
            claiming={claimAll.busy}
            onPress={() => claimAll.ask(ready)}
          />
        </Reveal>
      )}
      {filter === 'done' && claimed.length > 0 && <Earned tasks={claimed} />}
      {visible.length === 0 && <Empty text={nothing} />}
      <FirstRows items={visible}>
        {(task, index) => (
          <Reveal key={task.id} delay={170 + 55 * index}>
            <TaskRow task={task} onClaimed={onClaimed} />
          </Reveal>
        )}
      </FirstRows>
    </>
  )
}

/**
 * Draws nothing for zero, so the heading has no empty pill when each task is completed or claimed.
 */
function Active({ count }: { count: number }) {
  const { t } = useTranslation()
  if (count === 0) return null
  return (
    <Row style={styles.active}>
      <IconBolt size={12} color={colors.green} />
      <Label style={styles.activeText}>{t('rewards.activeN', { n: count })}</Label>
    </Row>
  )
}

function Earned({ tasks }: { tasks: RewardTask[] }) {
  const { t } = useTranslation()
  // One entry for each unit, since different units can't be added: 7.5 USDT and 10 POINTS stand
  // side by side, joined by a plus. Rewards of zero are left out of the sums, so the list can be
  // empty although tasks were claimed; the dash then takes its place.
  const sums = earnedSums(tasks).map(([unit, sum]) => `${fmtCoins(sum, 4)} ${unit}`)
  return (
    <Card style={styles.earned}>
      <Row style={styles.earnedName}>
        <IconEarn size={18} color={colors.gold} />
        <Label style={styles.capitals}>{t('social.referral.analytics.totalEarned')}</Label>
      </Row>
      <Num size={18} weight="700">
        {sums.join('   +   ') || '—'}
      </Num>
      <Label>{t('rewards.tasksCompletedN', { n: tasks.length })}</Label>
    </Card>
  )
}

const styles = StyleSheet.create({
  head: { gap: spacing.sm, flexWrap: 'wrap' },
  done: { marginLeft: 'auto' },
  active: {
    gap: 4,
    paddingHorizontal: spacing.sm,
    paddingVertical: 3,
    borderRadius: radius.full,
    backgroundColor: colors.greenMuted,
  },
  activeText: { color: colors.green },
  earned: { gap: 6 },
  earnedName: { gap: spacing.sm },
  capitals: { textTransform: 'uppercase' },
})
