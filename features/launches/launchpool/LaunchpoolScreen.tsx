/*
 * Shows the launchpool behind a sign-in gate, with one tab for the pools and one for the user's
 * own positions. The inner component owns the chosen tab, the pull to refresh and the stake form.
 * Pressing the button on a pool card hands the pool to form.open, and the one StakeDialog outside
 * the scroll view works from that same form. Both tabs join a pool to its position by comparing
 * the pool's id with projectId.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { spotBalancesQuery } from '#/core/balances/wallets'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Empty } from '#/core/ui/states'
import { useClock } from '#/core/ui/useClock'
import { PoolCard } from './PoolCard'
import { poolsQuery, positionsQuery } from './poolQueries'
import { inOrder, type LaunchpoolPool } from './poolRules'
import { PositionCard } from './PositionCard'
import { StakeDialog } from './StakeDialog'
import { useStake } from './useStake'

/**
 * The content is a component of its own, so its hooks, with the account queries and the stake
 * form, run only once the gate renders its children.
 */
export function LaunchpoolScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate variant="rewards" headerTitle={t('launchpool.title')} title={t('launchpool.signInTitle')}>
      <LaunchpoolInner />
    </SignedOutGate>
  )
}

type Tab = 'pools' | 'my'

function LaunchpoolInner() {
  const { t } = useTranslation()
  const [tab, setTab] = useState<Tab>('pools')
  // Covers the data of both tabs and the spot balances, whichever tab is open.
  const refreshControl = usePullToRefresh([poolsQuery, positionsQuery, spotBalancesQuery])
  const form = useStake()
  return (
    <Screen edges={['bottom']}>
      <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
        <Segmented<Tab>
          value={tab}
          onChange={setTab}
          toneFor={() => 'up'}
          options={[
            { value: 'pools', label: t('launchpool.tabPools') },
            { value: 'my', label: t('launchpool.tabMy') },
          ]}
        />
        {tab === 'pools' ? <Pools onStake={form.open} /> : <MyPools />}
      </ScrollView>
      <StakeDialog form={form} />
    </Screen>
  )
}

function Pools({ onStake }: { onStake: (pool: LaunchpoolPool) => void }) {
  const { t } = useTranslation()
  const pools = useQuery(poolsQuery)
  const positions = useAccountQuery(positionsQuery)
  // The order depends on the time as well as on the data, so it is worked out from the clock. The
  // ids are joined into a string, such as "7,3", because strings compare by value: an unchanged
  // order gives an equal result at each tick, while a new array would differ every time.
  const order = useClock((now) =>
    inOrder(pools.data ?? [], now)
      .map(({ id }) => id)
      .join(),
  )
  return (
    <Gathered queries={[pools, positions]}>
      <QueryView
        query={pools}
        empty={<Empty title={t('launchpool.noPools')} text={t('launchpool.noPoolsDesc')} />}
      >
        {(all) => (
          <FirstRows items={order.split(',')}>
            {(id) => {
              // The ids are text after the split, so the numeric id is converted for the
              // comparison. The pool is looked up in the current data, so the card gets fresh
              // figures even when the order stays the same. An id that finds no pool draws
              // nothing.
              const pool = all.find((one) => String(one.id) === id)
              return (
                pool && (
                  <PoolCard
                    key={id}
                    pool={pool}
                    position={positions.data?.find(({ projectId }) => projectId === pool.id)}
                    onStake={onStake}
                  />
                )
              )
            }}
          </FirstRows>
        )}
      </QueryView>
    </Gathered>
  )
}

function MyPools() {
  const { t } = useTranslation()
  // Only the data is taken, so the list of positions doesn't wait for the pools. Each card gets
  // undefined until they are read, and null when they are read but lack its pool. The two must
  // stay apart: PositionCard takes null as ended and unlocks unstaking.
  const pools = useQuery(poolsQuery).data
  const positions = useAccountQuery(positionsQuery)
  return (
    <QueryView
      query={positions}
      empty={<Empty title={t('launchpool.noPositions')} text={t('launchpool.noPositionsDesc')} />}
    >
      {(all) => (
        <FirstRows items={all}>
          {(position) => (
            <PositionCard
              key={position.projectId}
              position={position}
              pool={pools && (pools.find(({ id }) => id === position.projectId) ?? null)}
            />
          )}
        </FirstRows>
      )}
    </QueryView>
  )
}

const styles = StyleSheet.create({ content: { gap: spacing.md, padding: spacing.lg } })
