/*
 * Shows four figures in two rows: invitees, commission in total, commission this month and the
 * share for direct invitees. The commissions and the share come from the parent, the invitee count
 * from its own query, and the month from a clock. A count or sum that isn't known yet shows as a
 * dash, so it can't be mistaken for zero. The tile with the total is also the link to the wallet.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { dayText } from '#/core/format/time'
import { IconChevronRight } from '#/core/icons/icons'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { inviteeCountQuery } from '#/features/referral/referralQueries'
import type { ReferralCommission } from '#/features/referral/referralRecords'
import { hasOtherCoins, usdtInMonth, usdtTotal } from '#/features/referral/referralRules'
import { writeShare } from '#/features/referral/referralText'

interface ReferralFiguresProps {
  /** Undefined as long as they aren't known. */
  commissions: ReferralCommission[] | undefined
  /**
   * A fraction, such as 0.2, for direct invitees; it is drawn above the level 1 note.
   */
  share: number
}

/**
 * An empty list of commissions counts as known and is summed, while undefined gives dashes. The
 * total is written with four decimals and the month with two, so the two can differ slightly even
 * when all was earned this month.
 */
export function ReferralFigures({ commissions, share }: ReferralFiguresProps) {
  const { t } = useTranslation()
  // Compared with undefined below, not tested for truth, because 0 is a real count and has to be
  // shown as such.
  const invitees = useAccountQuery(inviteeCountQuery).data
  // The first seven characters are the year and month of a day written like 2031-05-17, here
  // 2031-05. Taking them from the clock lets the sum move on when the month turns while the screen
  // is open.
  const month = useClock((now) => dayText(new Date(now)).slice(0, 7))
  return (
    <>
      <Row style={styles.row}>
        <Card style={styles.figure}>
          <Label>{t('referral.invitees')}</Label>
          <Num fits size={22} weight="700">
            {invitees === undefined ? '—' : fmtAmount(invitees, 0)}
          </Num>
        </Card>
        <Pressable
          role="link"
          onPress={() => router.push('/wallet')}
          style={fades([styles.figure, styles.link])}
        >
          <Row between>
            <Label style={styles.shrinks}>{t('referral.commissionEarned')}</Label>
            <IconChevronRight size={14} />
          </Row>
          <Num fits size={22} weight="700" tone="up">
            {commissions ? fmtAmount(usdtTotal(commissions), 4) : '—'}
          </Num>
          <Label style={styles.note}>{t('referral.autoCredited')}</Label>
          {commissions && hasOtherCoins(commissions) && (
            <Label style={[styles.note, styles.gold]}>{t('referral.otherCoins')}</Label>
          )}
        </Pressable>
      </Row>
      <Row style={styles.row}>
        <Card style={styles.figure}>
          <Label>{t('social.referral.stats.thisMonth')}</Label>
          <Num fits size={18} weight="700">
            {commissions ? `${fmtAmount(usdtInMonth(commissions, month), 2)} USDT` : '—'}
          </Num>
        </Card>
        <Card style={styles.figure}>
          <Label>{t('social.referral.stats.commissionRate')}</Label>
          <View>
            <Num size={18} weight="700" tone="up">
              {writeShare(share)}
            </Num>
            <Label style={styles.note}>{t('referral.level1Direct')}</Label>
          </View>
        </Card>
      </Row>
    </>
  )
}

/**
 * Stretching gives both tiles of a row the same height, and flex 1 with a zero minWidth the same
 * width, however long a figure gets. `link` brings its own border and background because that tile
 * is a Pressable, not a Card.
 */
const styles = StyleSheet.create({
  row: { gap: spacing.md, alignItems: 'stretch' },
  figure: { flex: 1, minWidth: 0, gap: 4, padding: spacing.md },
  link: {
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  shrinks: { flexShrink: 1 },
  note: { fontSize: 11, lineHeight: 15 },
  gold: { color: colors.gold },
})
