/*
 * Draws a card with a three-way switch and, below it, the tab that is chosen. Only that tab is
 * mounted, so whatever a tab keeps for itself is lost on a switch; what must outlast it is held
 * here and handed down with its setter. The commissions query comes from the parent and serves two
 * of the tabs, while the invitee list is read here because the switch counts it too.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { Segmented } from '#/core/inputs/Segmented'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { inviteeCountQuery, inviteesQuery, type Period } from '#/features/referral/referralQueries'
import type { ReferralCommission } from '#/features/referral/referralRecords'
import { noFilters } from '#/features/referral/referralRules'
import { CommissionTab } from './CommissionTab'
import { InviteesTab } from './InviteesTab'
import { LeaderboardTab } from './LeaderboardTab'

interface ReferralActivityTabsProps {
  /**
   * The whole query result, not just its rows: CommissionTab gets it as it is, InviteesTab gets
   * only `data`, which is undefined until there is an answer.
   */
  commissions: UseQueryResult<ReferralCommission[]>
  l1Share: number
}

type Tab = 'invitees' | 'commission' | 'leaderboard'

/** Whom the user has invited, what that pays, and how others fare. Each tab stays as it was left. */
export function ReferralActivityTabs({ commissions, l1Share }: ReferralActivityTabsProps) {
  const { t } = useTranslation()
  const invitees = useAccountQuery(inviteesQuery)
  // Stands in for the list's length in the label: with a count of 12 and no list yet the label
  // gets 12, with a list of 11 it gets 11, and with neither it gets 0.
  const counted = useAccountQuery(inviteeCountQuery).data
  const [tab, setTab] = useState<Tab>('invitees')
  const [unfolded, unfold] = useState<string>()
  const [filters, setFilters] = useState(noFilters)
  const [filtersOpen, setFiltersOpen] = useState(false)
  const [period, setPeriod] = useState<Period>('all')
  // Both are held as text, so a calculation has to parse them first.
  const [estimate, setEstimate] = useState({ friends: '5', volume: '10000' })
  return (
    <Card style={styles.card}>
      <Segmented<Tab>
        compact
        fitted
        value={tab}
        onChange={setTab}
        options={[
          {
            value: 'invitees',
            label: t('referral.tabInvitees', { count: invitees.data?.length ?? counted ?? 0 }),
          },
          {
            value: 'commission',
            label: t('referral.tabCommission', { count: commissions.data?.length ?? 0 }),
          },
          { value: 'leaderboard', label: t('social.competitions.leaderboard.title') },
        ]}
      />
      {tab === 'invitees' && (
        <InviteesTab
          invitees={invitees}
          commissions={commissions.data}
          unfolded={unfolded}
          onUnfold={unfold}
        />
      )}
      {tab === 'commission' && (
        <CommissionTab
          commissions={commissions}
          filters={filters}
          onFilter={setFilters}
          filtersOpen={filtersOpen}
          onFiltersOpen={setFiltersOpen}
          estimate={estimate}
          onEstimate={setEstimate}
          l1Share={l1Share}
        />
      )}
      {tab === 'leaderboard' && <LeaderboardTab period={period} onPeriod={setPeriod} />}
    </Card>
  )
}

const styles = StyleSheet.create({ card: { gap: spacing.md, padding: spacing.md } })
