/*
 * Draws badges as titled groups of cards that wrap two to a row. The grouping and the percentage
 * come from the reward rules, so the code here picks a heading for each group and lays out the
 * result. The tab takes the groups in the order it is given them, looks up the heading by the
 * group's key and hands each badge to a card. The card then branches on `unlocked` for its border,
 * its corner, the colour of its name and its foot. Nothing is kept between renders: what shows
 * follows from the badges passed in.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { IconCheckCircle, IconFutures, IconMedal, IconShare } from '#/core/icons/icons'
import { shareText } from '#/core/platform/shareText'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Disc, Row } from '#/core/ui/layout'
import { ProgressBar } from '#/core/ui/ProgressBar'
import { Empty } from '#/core/ui/states'
import { Body, Label, Text, Title } from '#/core/ui/text'
import { GlyphClock, GlyphLock, GlyphSparkle } from './glyphs'
import type { RewardBadge } from './rewardRecords'
import { badgeGroups, badgePercent, type BadgeGroup } from './rewardRules'

/**
 * Keyed by the whole of `BadgeGroup`, so a group added to the rules fails the type check until it
 * has a heading here.
 */
const heads: Record<BadgeGroup, { key: TextKey; Glyph: typeof IconMedal; color: string }> = {
  volume: { key: 'rewards.tradingVolume', Glyph: IconFutures, color: colors.gold },
  age: { key: 'rewards.accountAge', Glyph: GlyphClock, color: colors.blue },
  milestones: { key: 'earn.rewards.milestones', Glyph: IconMedal, color: colors.purple },
  other: { key: 'p2p.appeals.type.other', Glyph: GlyphSparkle, color: colors.gold },
}

export function BadgesTab({ badges }: { badges: RewardBadge[] }) {
  const { t } = useTranslation()
  if (badges.length === 0) return <Empty text={t('rewards.noBadges')} />
  // The groups go back as a bare array with no view around them, so the space between them is set
  // by whatever column holds the tab, and each needs its `key`.
  return badgeGroups(badges).map(([group, list]) => {
    const { key, Glyph, color } = heads[group]
    return (
      <View key={group} style={styles.group}>
        <Row style={styles.head}>
          <Glyph size={18} color={color} />
          <Title style={styles.title}>{t(key)}</Title>
        </Row>
        <View style={styles.grid}>
          {list.map((badge) => (
            <BadgeCard key={badge.id} badge={badge} />
          ))}
        </View>
      </View>
    )
  })
}

function BadgeCard({ badge }: { badge: RewardBadge }) {
  const { t } = useTranslation()
  const { unlocked, name, description, progress, target } = badge
  // A share that fails or is rejected ends silently: the empty `catch` keeps it from surfacing as
  // an unhandled rejection, and the card shows no sign of it.
  const shareAchievement = () => void shareText(t('rewards.shareBadge', { name })).catch(() => {})
  return (
    <Card style={[styles.card, unlocked ? styles.unlocked : styles.locked]}>
      <Row between style={styles.top}>
        <Disc size={44} color={unlocked ? colors.goldMuted : colors.surface} style={styles.tile}>
          <Text style={styles.emoji}>{badge.icon || '🏅'}</Text>
        </Disc>
        {unlocked ? (
          <Pressable
            role="button"
            aria-label={`${t('earn.giftCards.myCards.share')}: ${name}`}
            hitSlop={8}
            onPress={shareAchievement}
            style={fades(styles.share)}
          >
            <IconShare size={18} color={colors.gold} />
          </Pressable>
        ) : (
          <GlyphLock size={16} color={colors.textMuted} />
        )}
      </Row>
      <Body numberOfLines={1} style={[styles.name, !unlocked && styles.lockedName]}>
        {name}
      </Body>
      {description !== '' && <Label numberOfLines={2}>{description}</Label>}
      <View style={styles.foot}>
        {unlocked ? (
          <Row style={styles.state}>
            <IconCheckCircle size={14} color={colors.gold} />
            <Label style={styles.gold}>{t('earn.rewards.unlocked')}</Label>
          </Row>
        ) : (
          <>
            <ProgressBar percent={badgePercent(badge)} />
            <Label>{bothInReadingOrder(fmtAmount(progress, 0), fmtAmount(target, 0))}</Label>
          </>
        )}
      </View>
    </Card>
  )
}

/**
 * A basis of 45% lets two cards share a row, as a third would come to 135%, and `flexGrow` widens
 * them to fill it; an odd last card takes the whole row. The foot grows to push its content down,
 * so that feet line up between neighbours with shorter and longer descriptions. The padding of 5
 * on the share button is cancelled by its margin of -5, which widens the area to press without
 * moving the icon.
 */
const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  head: { gap: spacing.sm },
  title: { fontSize: 15 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  card: { flexBasis: '45%', flexGrow: 1, gap: 6, padding: spacing.md },
  unlocked: { borderWidth: 1, borderColor: colors.goldMuted },
  locked: { opacity: 0.82 },
  top: { alignItems: 'flex-start' },
  tile: { borderRadius: radius.md },
  emoji: { color: colors.text, fontSize: 24 },
  share: { margin: -5, padding: 5 },
  name: { fontFamily: type.sansBold },
  lockedName: { color: colors.textSecondary },
  foot: { flexGrow: 1, justifyContent: 'flex-end', gap: 4, paddingTop: 4 },
  state: { gap: 4 },
  gold: { color: colors.gold },
})
