/*
 * Shows the number of copiers and one main button whose title, icon, colours and action follow
 * from whether the user copies this trader and whether the trader is unavailable. It keeps no
 * state and sends nothing: presses go to onCopy or onUnfollow, and the result comes back through
 * copying and busy.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtCompact } from '#/core/format/numbers'
import { IconCopy, IconShield } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Body, Text } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { useInsets } from '#/core/ui/useInsets'
import type { TraderProfileData } from './traderRows'

interface CopyBarProps {
  profile: TraderProfileData
  copying: boolean
  /** A request to stop copying is running. */
  busy: boolean
  onCopy: () => void
  onUnfollow: () => void
}

/** Starts and ends copying, below a trader's page. */
export function CopyBar({ profile, copying, busy, onCopy, onUnfollow }: CopyBarProps) {
  const { t } = useTranslation()
  // The inset serves as bottom padding but never less than 10: an inset of 34 gives 34, an inset
  // of 0 gives 10.
  const { bottom } = useInsets()
  // Copying comes before availability: for a paused trader whom the user copies, open and closed
  // are both false. The button therefore stays enabled, and the user can still stop.
  const open = !copying && !profile.unavailable
  const closed = !copying && profile.unavailable
  // While copying, the button and the small link beside it both call onUnfollow, and busy disables
  // both, so a running request cannot be started a second time from here.
  const title = copying
    ? t('copyTrading.profile.copying')
    : closed
      ? t('copyTrading.unavailable')
      : t('copyTrading.profile.copyNow')
  const Icon = open ? IconCopy : IconShield
  // Black ink belongs to the solid gold of an open button. The other two states have the muted
  // background and gold ink.
  const ink = open ? colors.black : colors.gold
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, 10) }]}>
      <Row style={styles.row}>
        <View style={styles.words}>
          <Body numberOfLines={1} style={styles.copiers}>
            {t('copyTrading.copiers', { n: fmtCompact(profile.followers) })}
          </Body>
          {copying && (
            <TextLink
              danger
              role="button"
              title={t('social.copyTrading.following.unfollow')}
              disabled={busy}
              onPress={onUnfollow}
              style={styles.unfollow}
            />
          )}
        </View>
        <Pressable
          role="button"
          aria-busy={busy}
          disabled={closed || busy}
          onPress={copying ? onUnfollow : onCopy}
          style={fades([styles.button, !open && styles.muted, busy && styles.busy])}
        >
          <Icon size={17} color={ink} />
          <Text tight style={[styles.title, { color: ink }]}>
            {title}
          </Text>
        </Pressable>
      </Row>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    paddingHorizontal: spacing.lg,
    backgroundColor: colors.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  row: { gap: spacing.md, minHeight: 56 },
  words: { flex: 1, minWidth: 0 },
  copiers: { color: colors.textSecondary, fontSize: 13 },
  unfollow: { alignSelf: 'flex-start', minHeight: 24, justifyContent: 'center' },
  button: {
    minWidth: 160,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.md,
    backgroundColor: colors.gold,
  },
  muted: { backgroundColor: colors.goldMuted },
  busy: { opacity: 0.6 },
  title: { fontFamily: type.sansBold, fontSize: 15 },
})
