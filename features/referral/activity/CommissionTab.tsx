/*
 * Shows the commissions a user has earned: a summary, an earnings estimate, the filters and the
 * rows that pass them. `CommissionTab` leaves loading, failure and an empty list to `QueryView`,
 * and `Commissions` works on the rows that come out of it. Filters, their fold and the typed
 * estimate belong to the caller and change through its callbacks. The rules for sums and filtering
 * come from `referralRules`.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { maskEmail } from '#/core/format/text'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Body, Label, Num } from '#/core/ui/text'
import type { ReferralCommission } from '#/features/referral/referralRecords'
import {
  commissionAnalytics,
  commissionKind,
  filterCommissions,
  type CommissionFilters,
} from '#/features/referral/referralRules'
import { writeDate } from '#/features/referral/referralText'
import { CommissionSummaryPanel } from './CommissionSummaryPanel'
import { EstimatePanel, type Estimate } from './EstimatePanel'
import { FilterPanel } from './FilterPanel'

interface CommissionTabProps {
  commissions: UseQueryResult<ReferralCommission[]>
  filters: CommissionFilters
  onFilter: (filters: CommissionFilters) => void
  filtersOpen: boolean
  onFiltersOpen: (open: boolean) => void
  estimate: Estimate
  onEstimate: (estimate: Estimate) => void
  l1Share: number
}

export function CommissionTab({ commissions, ...rest }: CommissionTabProps) {
  const { t } = useTranslation()
  return (
    <QueryView
      query={commissions}
      failedText={t('referral.commissionError')}
      empty={t('referral.noCommission')}
    >
      {(rows) => <Commissions rows={rows} {...rest} />}
    </QueryView>
  )
}

type CommissionsProps = Omit<CommissionTabProps, 'commissions'> & { rows: ReferralCommission[] }

function Commissions(props: CommissionsProps) {
  const { rows, filters, onFilter, filtersOpen, onFiltersOpen, estimate, onEstimate, l1Share } = props
  const { t } = useTranslation()
  // The time is taken once, on the first render. The ranges of 7 and 30 days are measured from it,
  // so rows don't drop out between two renders. Mounting the tab again takes a new time.
  const [openedAt] = useState(() => Date.now())
  // Worked out from all the rows, so the filters change the list below but not the summary.
  const summary = commissionAnalytics(rows)
  const passing = filterCommissions(rows, filters, openedAt)
  return (
    <>
      {summary && <CommissionSummaryPanel summary={summary} />}
      <EstimatePanel typed={estimate} onType={onEstimate} l1Share={l1Share} />
      <FilterPanel
        filters={filters}
        onChange={onFilter}
        open={filtersOpen}
        onOpen={onFiltersOpen}
        shown={passing.length}
        total={rows.length}
      />
      {passing.length === 0 && <Empty text={t('referral.noCommissionMatch')} />}
      <View>
        <FirstRows items={passing}>
          {(row, index) => <CommissionRow key={`${row.date} ${index}`} row={row} />}
        </FirstRows>
      </View>
    </>
  )
}

/**
 * A source type without a known kind is shown as the server wrote it. The sender is masked when it
 * contains an '@' and shown unchanged otherwise, and an empty one is left out together with its
 * separator.
 */
function CommissionRow({ row }: { row: ReferralCommission }) {
  const { t } = useTranslation()
  const { fromUser, rewardAmount, coin, level, date } = row
  const kind = commissionKind(row)
  const user = fromUser.includes('@') ? maskEmail(fromUser) : fromUser
  // Zero and negative amounts get neither the plus sign nor the colour of a gain.
  const isGain = rewardAmount > 0
  return (
    <Row between style={styles.row}>
      <View style={styles.words}>
        <Body numberOfLines={2} style={styles.kind}>
          {kind ? t(`social.referral.sourceType.${kind}`) : row.sourceType}
          <Label>{`  L${level}`}</Label>
        </Body>
        <Label>
          {user !== '' && `${t('referral.fromUser', { user })} · `}
          {writeDate(date)}
        </Label>
      </View>
      <Num numberOfLines={1} tone={isGain ? 'up' : 'plain'}>
        {isGain && '+'}
        {fmtAmount(rewardAmount)} {coin}
      </Num>
    </Row>
  )
}

const styles = StyleSheet.create({
  row: {
    gap: spacing.md,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  words: { flex: 1, minWidth: 0, gap: 2 },
  kind: { fontFamily: type.sansBold },
})
