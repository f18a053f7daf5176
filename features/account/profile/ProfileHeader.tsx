/*
 * Draws the top of the profile from an already read `Profile`: one card with initial, email, UID
 * and two pills, and a second with three figures and a line about VIP levels. The UID can be
 * copied from either card, and both share one copied state. Missing values appear as '--' or as a
 * translated text, so the layout stays the same for an incomplete record.
 */
import { router, type Href } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { IconCopy, IconInfo } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Disc } from '#/core/ui/layout'
import { Label, Num, Pill, Text, Title } from '#/core/ui/text'
import { useCopied } from '#/core/ui/useCopied'
import type { Profile } from './profileRules'

/** Who is signed in: email, UID, verification and VIP level. */
export function ProfileHeader({ profile }: { profile: Profile }) {
  const { t } = useTranslation()
  // `copied` turns the icon beside the UID green and adds a word there, also when the UID was
  // copied from the figures below.
  const { copied, copy } = useCopied(1500)
  // `ageDays` may be undefined, which shows '--', whereas 0 is a real age and is shown as a number
  // of days. A test for truthiness would mix up the two.
  const { uid, badge, vipLevel, ageDays } = profile
  // Both places that call this are inactive for an empty UID, so an empty text is not copied over
  // what the clipboard holds.
  const copyUid = () => copy(uid)
  // Used for the visible line and its spoken label, which keeps the two the same.
  const uidName = t('social.referral.history.colUid')
  return (
    <>
      <Card style={styles.header}>
        <Disc size={60}>
          <Text fixed style={styles.initial}>
            {profile.initial}
          </Text>
        </Disc>
        <View style={styles.person}>
          <Title numberOfLines={1}>{profile.email || t('account.profile.noEmail')}</Title>
          <Pressable
            role="button"
            aria-label={`${uidName}: ${uid || '--'}`}
            disabled={uid === ''}
            hitSlop={8}
            onPress={copyUid}
            style={fades(styles.uid)}
          >
            <Label style={font.mono}>
              {uidName}: {uid || '--'}
            </Label>
            <IconCopy size={14} color={copied ? colors.green : colors.textMuted} />
            {copied && <Label style={styles.copied}>{t('common.copied')}</Label>}
          </Pressable>
          <View style={styles.pills}>
            <PillLink href="/profile/kyc">
              <Pill text={t(badge.label)} tone={badge.tone} />
            </PillLink>
            <PillLink href="/vip">
              <Pill text={`VIP ${vipLevel}`} tone="gold" />
            </PillLink>
          </View>
        </View>
      </Card>
      <Card style={styles.stats}>
        <View style={styles.cells}>
          <Stat label={t('account.profile.userId')} value={uid || '--'} onPress={uid ? copyUid : undefined} />
          <View style={styles.rule} />
          <Stat
            label={t('account.profile.vipLevel')}
            value={`Lv.${vipLevel}`}
            onPress={() => router.push('/vip')}
          />
          <View style={styles.rule} />
          <Stat
            label={t('account.profile.accountAge')}
            value={ageDays === undefined ? '--' : t('common.duration.days', { days: ageDays })}
          />
        </View>
        <Pressable role="link" onPress={() => router.push('/vip')} style={fades(styles.explainer)}>
          <IconInfo size={14} color={colors.textMuted} />
          <Label style={styles.explainerText}>{t('account.profile.vipExplainer')}</Label>
        </Pressable>
      </Card>
    </>
  )
}

/**
 * Makes a pill lead to a screen. The pill is at least 24 high, and the hit slop of 6 on each side
 * extends the touch area to 36 without moving its neighbours.
 */
function PillLink({ href, children }: { href: Href; children: ReactNode }) {
  return (
    <Pressable role="link" hitSlop={6} onPress={() => router.push(href)} style={fades(styles.pill)}>
      {children}
    </Pressable>
  )
}

/**
 * One figure with its label below, pressable only when `onPress` is given. The account age passes
 * none, and the user ID passes none while the UID is empty.
 */
function Stat({ label, value, onPress }: { label: string; value: string; onPress?: () => void }) {
  const content = (
    <>
      <Num size={15} fits>
        {value}
      </Num>
      <Label style={styles.statLabel}>{label}</Label>
    </>
  )
  // A plain view keeps screen readers from announcing a button that does nothing. Both variants
  // use the same style, so the cells keep equal widths.
  if (!onPress) return <View style={styles.stat}>{content}</View>
  return (
    <Pressable role="button" onPress={onPress} style={fades(styles.stat)}>
      {content}
    </Pressable>
  )
}

/**
 * `rule` has no height of its own and relies on `alignItems: 'stretch'` in `cells`; with centred
 * items the dividing lines would vanish. `minWidth: 0` on `person` lets a long email be cut to one
 * line and not widen the card.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  initial: { color: colors.green, fontFamily: type.display, fontSize: 26 },
  person: { flex: 1, minWidth: 0, gap: 6 },
  uid: { flexDirection: 'row', alignItems: 'center', gap: 6, alignSelf: 'flex-start', minHeight: 24 },
  copied: { color: colors.green },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  pill: { minHeight: 24, justifyContent: 'center' },
  stats: { gap: spacing.sm, paddingBottom: spacing.sm },
  cells: { flexDirection: 'row', alignItems: 'stretch' },
  stat: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 4, minHeight: 44, padding: 2 },
  statLabel: { textAlign: 'center' },
  rule: { width: StyleSheet.hairlineWidth, backgroundColor: colors.border },
  explainer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 44,
  },
  explainerText: { flex: 1, color: colors.textMuted, fontSize: 11, textAlign: 'center' },
})
