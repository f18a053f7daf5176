/*
 * Ranks users by referral commission over a chosen period. The caller holds the period, and a
 * change to it asks for another leaderboard through `leaderboardQuery`. `QueryView` deals with
 * loading, failure and an empty board, and its child draws the user's own rank above the entries.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { Segmented } from '#/core/inputs/Segmented'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label, Num } from '#/core/ui/text'
import { leaderboardQuery, type Period } from '#/features/referral/referralQueries'
import type { ReferralLeaderboardEntry } from '#/features/referral/referralRecords'

/**
 * The choice of period stands outside `QueryView`, so it stays in reach when one period fails to
 * load or has no entries. The answer is an object and not a list, which is why `isEmpty` has to
 * look at `entries`. The user's rank comes separately from the entries and is left out when
 * undefined; it doesn't depend on the user's row being among those drawn. Row keys add the index,
 * because two entries may share a rank.
 */
export function LeaderboardTab({ period, onPeriod }: { period: Period; onPeriod: (period: Period) => void }) {
  const { t } = useTranslation()
  const leaderboard = useAccountQuery(leaderboardQuery(period))
  return (
    <>
      <Segmented<Period>
        compact
        fitted
        value={period}
        onChange={onPeriod}
        options={[
          { value: 'all', label: t('earn.page.allTime') },
          { value: '7d', label: t('social.referral.leaderboard.period.7d') },
          { value: '30d', label: t('social.referral.leaderboard.period.30d') },
          { value: '90d', label: t('social.referral.leaderboard.period.90d') },
        ]}
      />
      <QueryView
        query={leaderboard}
        failedText={t('social.referral.leaderboard.error')}
        isEmpty={({ entries }) => entries.length === 0}
        empty={t('social.referral.leaderboard.empty')}
      >
        {({ entries, myRank }) => (
          <View>
            {myRank !== undefined && (
              <Label style={styles.mine}>{t('social.referral.leaderboard.myRank', { rank: myRank })}</Label>
            )}
            <FirstRows items={entries}>
              {(entry, index) => <Entry key={`${entry.rank} ${index}`} entry={entry} />}
            </FirstRows>
          </View>
        )}
      </QueryView>
    </>
  )
}

/**
 * Ranks 1 to 3 are gold, and later ones muted. An entry without a name is called by its rank, such
 * as '#7'. The user's own entry gets a tinted background, a bold name and the word for 'you', so
 * it doesn't stand out by colour alone.
 */
function Entry({ entry }: { entry: ReferralLeaderboardEntry }) {
  const { t } = useTranslation()
  // The unit comes with the entry, so the amount is shown in that unit without conversion.
  const { rank, displayName, inviteeCount, totalCommission, commissionUnit, isMe } = entry
  return (
    <Row style={[styles.row, isMe && styles.own]}>
      <Num tone={rank <= 3 ? 'gold' : 'muted'} style={styles.rank}>
        #{rank}
      </Num>
      <View style={styles.words}>
        <Body numberOfLines={1} style={isMe && styles.ownName}>
          {displayName || `#${rank}`}
          {isMe && ` · ${t('content.fees.you')}`}
        </Body>
        <Label>{t('social.referral.leaderboard.invitees', { count: inviteeCount })}</Label>
      </View>
      <View style={styles.figures}>
        <Num tone="up">
          {fmtAmount(totalCommission, 2)} {commissionUnit}
        </Num>
        <Label>{t('social.referral.leaderboard.commission')}</Label>
      </View>
    </Row>
  )
}

const styles = StyleSheet.create({
  mine: { paddingBottom: spacing.sm },
  row: {
    gap: spacing.sm,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  own: { paddingHorizontal: spacing.sm, borderRadius: radius.sm, backgroundColor: colors.goldMuted },
  rank: { width: 30 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  ownName: { fontFamily: type.sansBold },
  figures: { alignItems: 'flex-end', gap: 2 },
})
