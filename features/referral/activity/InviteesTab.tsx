/*
 * Lists the people a user has invited, each in a row that unfolds to show what that person has
 * brought in. The invitees decide whether the list can be shown, while the commissions come
 * separately and matter only inside an unfolded row. Pressing a row reports its uid to the caller,
 * whose answer in `unfolded` decides which row is open. A missing list of commissions therefore
 * doesn't hold up the invitees.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { fmtUsd } from '#/core/format/numbers'
import { maskEmail } from '#/core/format/text'
import { IconChevronDown, IconChevronRight } from '#/core/icons/icons'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import type { ReferralCommission, ReferralInvitee } from '#/features/referral/referralRecords'
import { payoutsOf } from '#/features/referral/referralRules'
import { writeDate } from '#/features/referral/referralText'

interface InviteesTabProps {
  invitees: UseQueryResult<ReferralInvitee[]>
  /**
   * Undefined when there is no data to count from, which is not the same as an empty list.
   */
  commissions: ReferralCommission[] | undefined
  /** The `uid` of the invitee whose row is unfolded. */
  unfolded: string | undefined
  /**
   * Gets undefined when the open row is pressed again, which folds it.
   */
  onUnfold: (uid: string | undefined) => void
}

/**
 * The number above the list is that of all invitees, however many rows `FirstRows` draws. The note
 * at the end appears as soon as one of them is unverified, even if that row isn't drawn.
 */
export function InviteesTab({ invitees, commissions, unfolded, onUnfold }: InviteesTabProps) {
  const { t } = useTranslation()
  return (
    <QueryView query={invitees} failedText={t('referral.inviteesError')} empty={t('referral.noInvitees')}>
      {(all) => (
        <View>
          <Label style={styles.count}>{t('referral.directInviteesCount', { count: all.length })}</Label>
          <FirstRows items={all}>
            {(invitee) => {
              // The caller holds a single uid, so unfolding one invitee folds the one before.
              const open = invitee.uid === unfolded
              return (
                <View key={invitee.uid} style={styles.row}>
                  <Invitee
                    invitee={invitee}
                    open={open}
                    onPress={() => onUnfold(open ? undefined : invitee.uid)}
                  />
                  {open && <Earned invitee={invitee} commissions={commissions} />}
                </View>
              )
            }}
          </FirstRows>
          {all.some(({ kycVerified }) => !kycVerified) && (
            <Label style={styles.note}>{t('referral.unverifiedNote')}</Label>
          )}
        </View>
      )}
    </QueryView>
  )
}

interface InviteeProps {
  invitee: ReferralInvitee
  open: boolean
  onPress: () => void
}

/**
 * An invitee with an email is named by its masked form, and one without by the uid. The arrow and
 * `aria-expanded` follow the same flag, so what is seen and what is read out agree.
 */
function Invitee({ invitee, open, onPress }: InviteeProps) {
  const { t } = useTranslation()
  const { email, uid, joined, tradeCount, kycVerified } = invitee
  return (
    <PressableRow role="button" aria-expanded={open} onPress={onPress} style={styles.head}>
      <View style={styles.words}>
        <Body numberOfLines={1} style={styles.name}>
          {email ? maskEmail(email) : `${t('social.referral.history.colUid')} ${uid}`}
        </Body>
        <Label>
          {t('referral.joinedOn', { date: writeDate(joined) })} ·{' '}
          {t('social.copyTrading.leadDetails.trades', { count: tradeCount })}
        </Label>
      </View>
      <Pill
        tone={kycVerified ? 'up' : 'plain'}
        text={kycVerified ? t('social.referral.history.verified') : t('referral.unverified')}
        style={styles.pill}
      />
      {open ? <IconChevronDown size={14} /> : <IconChevronRight size={14} />}
    </PressableRow>
  )
}

function Earned({
  invitee,
  commissions,
}: {
  invitee: ReferralInvitee
  commissions: ReferralCommission[] | undefined
}) {
  const { t } = useTranslation()
  // Stays undefined while the commissions are unknown, and the line about payouts is then left
  // out. With commissions loaded but none from this invitee, the count is 0 and the row says that
  // there is no commission yet. Keep the two apart, or a failed load would read as no earnings.
  const earned = commissions && payoutsOf(commissions, invitee)
  return (
    <View style={styles.earned}>
      <Row between style={styles.sum}>
        <Label style={styles.shrinks}>{t('referral.earnedFromInvitee')}</Label>
        <Num tone="up">{fmtUsd(earned?.sum)}</Num>
      </Row>
      {earned && (
        <Label>
          {earned.count > 0
            ? t('referral.commissionPayouts', { count: earned.count })
            : t('referral.noCommissionYet')}
        </Label>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  count: { paddingBottom: spacing.sm },
  row: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 44,
    paddingVertical: spacing.md,
  },
  words: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontFamily: type.sansBold },
  pill: { alignSelf: 'center' },
  earned: { gap: 4, paddingLeft: spacing.md, paddingBottom: spacing.md },
  sum: { gap: spacing.md },
  shrinks: { flexShrink: 1 },
  note: {
    lineHeight: 16,
    paddingTop: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
})
