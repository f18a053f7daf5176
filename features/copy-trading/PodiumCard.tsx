/*
 * Draws one trader's place on the podium: medal, avatar, name, 30-day return, a line of figures
 * and the copy button. The place picks the medal's colours, and `withCurve` adds the profit curve
 * and shrinks the avatar a little to make room. Pressing the card opens the trader, while the
 * button inside starts copying.
 */
import { Pressable, StyleSheet } from 'react-native'
import { fmtCompact, fmtPct } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, isDark, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Disc, Row } from '#/core/ui/layout'
import { Label, Num, Text } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { toneOf } from './copyFigures'
import { CopyButton, openTrader, RowSpark, TraderName, type TraderCardProps } from './TraderCardParts'

/**
 * `Podium` adds its gap to this to get the snap interval, so the card's real width must stay equal
 * to it.
 */
export const PODIUM_CARD_WIDTH = 168

/**
 * Indexed by place, best first. `ring` colours the disc and the avatar's border, and `tint` is a
 * faint version of it for the avatar's background.
 */
const MEDALS = [
  { ring: colors.gold, tint: colors.goldMuted },
  { ring: '#c4cbd6', tint: 'rgba(196, 203, 214, 0.15)' },
  { ring: '#cd8b4f', tint: 'rgba(205, 139, 79, 0.16)' },
] as const

interface PodiumCardProps extends TraderCardProps {
  /** 0 for the best. */
  place: number
  /** Adds the profit curve of the last two weeks. */
  withCurve: boolean
}

/**
 * What is left in `props` is exactly what `CopyButton` needs, so it is passed on whole below.
 */
export function PodiumCard({ place, withCurve, ...props }: PodiumCardProps) {
  const { t } = useTranslation()
  const { trader } = props
  // A place past the third takes the third medal, so the lookup can't give undefined.
  const { ring, tint } = MEDALS[place] ?? MEDALS[2]
  // Without a curve, a trader with no trades gets a note instead of a win rate. Assets under
  // management are left out unless they are above 0, so the line has two or three parts.
  const stats = [
    withCurve || trader.trades > 0
      ? t('copyTrading.winRate', { rate: trader.winRate })
      : t('copyTrading.noTradesYet'),
    t('copyTrading.copiers', { n: trader.followers }),
    ...(trader.aum > 0 ? [t('copyTrading.aumStat', { v: fmtCompact(trader.aum) })] : []),
  ]
  // The copy button lies inside this pressable. While enabled it takes its own presses, so copying
  // doesn't open the trader as well.
  return (
    <Pressable role="link" onPress={() => openTrader(trader.id)} style={fades(styles.place)}>
      <Card style={styles.card}>
        <Row between style={styles.top}>
          <Disc size={22} color={ring}>
            <Text fixed style={styles.rank}>
              {place + 1}
            </Text>
          </Disc>
          <Label style={styles.period}>{t('social.referral.leaderboard.period.30d')}</Label>
        </Row>
        <TraderAvatar
          avatar={trader.avatar}
          nickname={trader.nickname}
          size={withCurve ? 52 : 56}
          style={{ borderWidth: 2, borderColor: ring, backgroundColor: tint }}
          // Silver and bronze are too pale for a letter on white.
          textStyle={{ color: isDark ? ring : colors.textSecondary }}
        />
        <TraderName centred trader={trader} capitals={withCurve} />
        <Num fits size={20} tone={toneOf(trader.ret30d)}>
          {fmtPct(trader.ret30d, 1)}
        </Num>
        {withCurve && <RowSpark traderId={trader.id} width={140} height={36} />}
        <Label style={styles.stats}>{stats.join(' · ')}</Label>
        <CopyButton wide {...props} />
      </Card>
    </Pressable>
  )
}

/**
 * `stats` takes up the spare height, which puts the copy buttons at the bottom of their cards even
 * when the texts differ in length.
 */
const styles = StyleSheet.create({
  place: { width: PODIUM_CARD_WIDTH },
  card: { flex: 1, alignItems: 'center', gap: spacing.sm, padding: spacing.md },
  top: { alignSelf: 'stretch' },
  rank: { color: colors.black, fontFamily: type.display, fontSize: 12 },
  period: { textTransform: 'uppercase' },
  stats: { flexGrow: 1, textAlign: 'center', fontSize: 11, letterSpacing: 0, lineHeight: 16 },
})
