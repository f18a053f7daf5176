/*
 * Shows a task as a card: a ring with its icon, its name and reward, a progress bar while it is
 * unclaimed, and a foot with what can be done next. The reward rules work out the kind, the
 * percentage, the route and whether the task can be claimed; the code here turns those answers
 * into colours and parts. The foot goes through the states in order, claimed, completed, then in
 * progress, and is where a claim starts. `onClaimed` is handed through to the claim hook.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import { dayText, readLocalTime, twoDigits } from '#/core/format/time'
import {
  IconBolt,
  IconCheckCircle,
  IconCrown,
  IconEarn,
  IconFutures,
  IconGift,
  IconRocket,
  IconWallet,
} from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { ClaimButton } from './ClaimButton'
import { GlyphFriend, GlyphPayout, GlyphSeal, GlyphTarget } from './glyphs'
import { GradientBar } from './GradientBar'
import { ProgressRing } from './ProgressRing'
import type { RewardTask } from './rewardRecords'
import { isClaimable, taskGoRoute, taskKind, taskPercent, type TaskKind } from './rewardRules'
import { useClaim } from './useClaims'

/**
 * Covers each `TaskKind`, so a kind added to the rules fails the type check until it has an icon
 * here.
 */
const glyphs: Record<TaskKind, typeof IconGift> = {
  deposit: IconWallet,
  withdraw: GlyphPayout,
  trade: IconFutures,
  futures: IconRocket,
  friends: GlyphFriend,
  identity: GlyphSeal,
  daily: IconBolt,
  savings: IconEarn,
  level: IconCrown,
  other: IconGift,
}

export function TaskRow({ task, onClaimed }: { task: RewardTask; onClaimed: () => void }) {
  const { claimed, name, description, progress, target } = task
  const claimable = isClaimable(task)
  // One value feeds the ring, the bar and the figure, so they agree; just the figure is rounded,
  // 66.6 showing as 67%. The bar needs a target above 0, so a task without one shows the ring
  // alone.
  const percent = taskPercent(task)
  // Claimed is tested first, so a finished task turns grey whatever else holds; gold marks one
  // ready to claim and green one still under way.
  const color = claimed ? colors.textMuted : claimable ? colors.gold : colors.green
  return (
    <Card style={[styles.card, claimable && styles.claimable]}>
      <Row style={styles.head}>
        <ProgressRing percent={percent} color={color} Glyph={glyphs[taskKind(task)]} />
        <View style={styles.words}>
          <Body numberOfLines={1} style={[styles.name, claimed && styles.past]}>
            {name}
          </Body>
          {description !== '' && (
            <Label numberOfLines={2} style={styles.description}>
              {description}
            </Label>
          )}
        </View>
        <View style={styles.reward}>
          <Num tone={claimed ? 'muted' : 'gold'} size={16} weight="700">
            +{fmtCoins(task.reward, 4)}
          </Num>
          <Num tone={claimed ? 'muted' : 'gold'} size={11}>
            {task.rewardUnit}
          </Num>
        </View>
      </Row>
      {target > 0 && !claimed && (
        <View style={styles.progress}>
          <GradientBar
            percent={percent}
            inks={claimable ? [colors.gold, '#ffd24a'] : [colors.green, '#22e6a4']}
          />
          <Row between>
            <Label>{bothInReadingOrder(fmtAmount(progress, 2), fmtAmount(target, 2))}</Label>
            <Num tone={claimable ? 'gold' : 'up'} size={12}>
              {Math.round(percent)}%
            </Num>
          </Row>
        </View>
      )}
      <View style={styles.foot}>
        <Footer task={task} onClaimed={onClaimed} />
      </View>
    </Card>
  )
}

function Footer({ task, onClaimed }: { task: RewardTask; onClaimed: () => void }) {
  const { t } = useTranslation()
  // Called ahead of the early returns because hooks must run in the same order on each render,
  // though just the completed state uses the result.
  const claim = useClaim(task, onClaimed)
  // Must come before the test for `completed`: a claimed task may well be completed too, and would
  // otherwise offer its button again.
  if (task.claimed) return <Claimed at={task.claimedAt} />
  if (task.completed)
    return (
      <ClaimButton
        glows
        title={t('rewards.claim')}
        name={`${t('rewards.claim')}: ${task.name}`}
        claiming={claim.busy}
        onPress={claim.ask}
      />
    )
  // Without a route there is nowhere to send the user, so the link gives way to a plain note that
  // the task is in progress, and the icon loses its green. The visible link text is the same for
  // each task, so its label for screen readers adds the task's name.
  const place = taskGoRoute(task)
  return (
    <Row style={styles.state}>
      <GlyphTarget size={16} color={place ? colors.green : colors.textMuted} />
      {place ? (
        <TextLink
          title={`${t('earn.rewards.goToTask')} ›`}
          aria-label={`${t('earn.rewards.goToTask')}: ${task.name}`}
          onPress={() => router.push(place)}
        />
      ) : (
        <Label>{t('rewards.inProgress')}</Label>
      )}
    </Row>
  )
}

function Claimed({ at }: { at: string }) {
  const { t } = useTranslation()
  // Just a text that starts with four digits and a hyphen is read as a time. Anything else, the
  // empty text included, leaves `date` undefined.
  const date = /^\d{4}-/.test(at) ? readLocalTime(at) : undefined
  // Stays undefined without a date, and the label below then says just that the reward was
  // claimed. The hours and minutes are those of the device's time zone, padded so that 9:05 does
  // not show as 9:5.
  const when = date && `${dayText(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`
  return (
    <Row style={styles.state}>
      <IconCheckCircle size={16} color={colors.green} />
      <Label>{when ? t('rewards.claimedOn', { when }) : t('earn.rewards.claimed')}</Label>
    </Row>
  )
}

/**
 * The minimum height of 24 keeps the foot from changing height between a line of text and a link.
 * The words may shrink, so long names are cut off before they reach the reward.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  claimable: { borderWidth: 1, borderColor: colors.gold },
  head: { gap: spacing.md },
  words: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontFamily: type.sansBold },
  past: { color: colors.textSecondary },
  description: { lineHeight: 16 },
  reward: { alignItems: 'flex-end' },
  progress: { gap: 6 },
  foot: { alignItems: 'flex-end' },
  state: { gap: 6, minHeight: 24 },
})
