/*
 * Draws one followed trader with the invested amount, the profit and a button that ends the
 * copying. `followRowUnfollowed` decides which of two states the row is in, and that choice runs
 * through the whole lower line: the badge, the wording of the button and the function it calls.
 * `useUnfollow` carries out the action and reports through `busy` while it runs. Pressing the card
 * elsewhere opens the trader.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Num, Pill, Text } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { nameOf, twoDecimals } from '#/features/copy-trading/copyFigures'
import type { CopyFollow } from '#/features/copy-trading/copyRows'
import { openTrader } from '#/features/copy-trading/TraderCardParts'
import { followRowUnfollowed } from '#/features/copy-trading/unfollow/unfollowRules'
import { useUnfollow } from '#/features/copy-trading/unfollow/useUnfollow'

/** A trader whom the user copies, or whose copied positions are still open. */
export function FollowCard({ follow }: { follow: CopyFollow }) {
  const { t } = useTranslation()
  // Made once and shared by the avatar, the heading, the button's spoken label and `useUnfollow`,
  // so that the trader has the same name in all of them.
  const name = nameOf(follow.traderNickname, follow.traderId, t)
  const stop = useUnfollow(follow, name)
  // `unfollowed` means that the trader is no longer followed but copied positions remain;
  // `openCopies` is the count shown in the badge.
  const { unfollowed, openCopies } = followRowUnfollowed(follow)
  const profit = fmtSignedPnl(follow.profit)
  const rate = fmtSignedPnl(follow.profitRate, 2, { suffix: '%' })
  // Must follow the same condition as `onPress` below, or the button would announce one action and
  // do the other.
  const action = unfollowed
    ? t('social.copyTrading.unfollowChoice.closeCopies')
    : t('social.copyTrading.following.unfollow')
  // The button lies inside the pressable row. React Native gives a touch to the innermost element
  // that claims it, so pressing the button doesn't open the trader as well. While the action runs,
  // the visible text shrinks to `…`, but the spoken label keeps the action and the name.
  return (
    <PressableRow role="link" onPress={() => openTrader(follow.traderId)} style={styles.entry}>
      <Card style={styles.card}>
        <Row style={styles.row}>
          <TraderAvatar nickname={name} size={38} />
          <View style={styles.words}>
            <Body numberOfLines={1} style={styles.name}>
              {name}
            </Body>
            <Label>{t('copyTrading.mine.invested', { amount: twoDecimals(follow.invested) })}</Label>
          </View>
          <View style={styles.result}>
            <Num tone={pnlTone(profit.sign)}>{profit.text}</Num>
            <Num size={12} tone={pnlTone(rate.sign) ?? 'muted'}>
              {rate.text}
            </Num>
          </View>
        </Row>
        <Row style={styles.row}>
          {unfollowed && (
            <Pill
              tone="gold"
              style={styles.badge}
              text={t('social.copyTrading.unfollowChoice.badgeUnfollowed', { count: openCopies })}
            />
          )}
          <Pressable
            role="button"
            aria-label={`${action}: ${name}`}
            aria-busy={stop.busy}
            disabled={stop.busy}
            onPress={unfollowed ? stop.closeCopies : stop.unfollow}
            style={fades([styles.action, stop.busy && styles.busy])}
          >
            <Text tight style={styles.actionText}>
              {stop.busy ? '…' : action}
            </Text>
          </Pressable>
        </Row>
      </Card>
    </PressableRow>
  )
}

/**
 * The automatic left margin of `action` keeps the button at the right edge, with or without the
 * badge before it.
 */
const styles = StyleSheet.create({
  entry: { paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
  card: { gap: spacing.md, padding: spacing.md },
  row: { gap: spacing.md },
  words: { flex: 1, gap: 3 },
  name: { fontFamily: type.sansBold },
  result: { alignItems: 'flex-end', gap: 3 },
  badge: { alignSelf: 'center', flexShrink: 1 },
  action: {
    marginLeft: 'auto',
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.border,
  },
  busy: { opacity: 0.6 },
  actionText: { color: colors.red, fontFamily: type.sansBold, fontSize: 12 },
})
