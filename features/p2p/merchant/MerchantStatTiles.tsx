/*
 * Turns the merchant statistics and the user's own ads into a grid of three rows with two tiles
 * each. Both come from account queries, but only the statistics decide whether the loading view is
 * shown; the ads fill in their one tile when they arrive. Small helpers word the release time and
 * draw the split of the volume.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { isUnread } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { firstOwnAdsQuery } from '#/features/p2p/my-ads/ownAds'
import { shareOf } from '#/features/p2p/trader/traderFigures'
import { merchantStatsQuery, type MerchantStats } from './merchantQueries'

const NONE = '—'

/** Six figures of the user's trading. Without an answer from the exchange they show a dash, not 0. */
export function MerchantStatTiles() {
  const { t } = useTranslation()
  const query = useAccountQuery(merchantStatsQuery)
  // The same query feeds the ad preview on the dashboard. Without data its tile shows a dash,
  // while a loaded list with no ad online shows 0.
  const ads = useAccountQuery(firstOwnAdsQuery).data
  const stats = query.data
  // Loading appears only while there are no statistics and isUnread does not apply. If isUnread
  // holds, the tiles are drawn with dashes instead of a spinner that would never end.
  if (!stats && !isUnread(query)) return <Loading />
  // Can be undefined even with statistics present, and the tile then shows a dash and drops the
  // count below it. With 9 positive and 1 negative that count reads 9/10.
  const share = stats && shareOf(stats.positive, stats.negative)
  // Missing statistics and a true total of 0 both give 0 here, and both end in a dash without a
  // split bar.
  const volume = stats ? stats.buyVolume + stats.sellVolume : 0
  // The completion rate needs at least one trade, because a percentage of no trades says nothing;
  // the trade count itself may well show 0.
  return (
    <View style={styles.tiles}>
      <Row style={styles.row}>
        <StatCard
          label={t('p2p.adDetail.completion')}
          value={stats && stats.totalTrades > 0 ? `${stats.completionRate.toFixed(1)}%` : NONE}
        />
        <StatCard
          label={t('p2p.merchant.dash.totalTrades')}
          value={stats ? `${Math.trunc(stats.totalTrades)}` : NONE}
        />
      </Row>
      <Row style={styles.row}>
        <StatCard
          label={t('p2p.orderNew.avgReleaseShort')}
          value={releaseText(stats?.avgReleaseSeconds ?? 0, t)}
        />
        <StatCard
          label={t('p2p.dashboard.stat.positiveFeedback')}
          value={share === undefined ? NONE : `${share}%`}
        >
          {stats && share !== undefined && (
            <Label>
              {stats.positive}/{stats.positive + stats.negative}
            </Label>
          )}
        </StatCard>
      </Row>
      <Row style={styles.row}>
        <StatCard
          label={t('p2p.merchant.dash.onlineAds')}
          value={ads ? `${ads.filter(({ isOnline }) => isOnline).length}` : NONE}
        />
        <StatCard label={t('p2p.dashboard.stat.volume')} value={volume > 0 ? fmtAmount(volume, 2) : NONE}>
          {stats && volume > 0 && <VolumeSplit stats={stats} />}
        </StatCard>
      </Row>
    </View>
  )
}

/**
 * Takes seconds, where 0 stands for no figure. Below a minute it words seconds, from 60 on rounded
 * minutes: 45 stays 45 seconds, and 90 is 1.5 minutes and becomes 2.
 */
function releaseText(seconds: number, t: TFunction): string {
  if (seconds === 0) return NONE
  return seconds < 60
    ? t('common.duration.seconds', { seconds: Math.round(seconds) })
    : t('p2p.adDetail.minutes', { count: Math.round(seconds / 60) })
}

interface StatCardProps {
  label: string
  value: string
  children?: ReactNode
}

/**
 * The children go below the label, for tiles that explain their figure further.
 */
const StatCard = ({ label, value, children }: StatCardProps) => (
  <Card style={styles.card}>
    <Num fits size={20} weight="700">
      {value}
    </Num>
    <Label fits>{label}</Label>
    {children}
  </Card>
)

/**
 * The amounts serve directly as flex weights, so no percentages are needed: 300 bought and 100
 * sold fill three quarters and one quarter of the bar. The caller draws this only for a total
 * above 0.
 */
function VolumeSplit({ stats: { buyVolume, sellVolume } }: { stats: MerchantStats }) {
  const { t } = useTranslation()
  return (
    <>
      <View style={styles.bar}>
        <View style={{ flex: buyVolume, backgroundColor: colors.green }} />
        <View style={{ flex: sellVolume, backgroundColor: colors.red }} />
      </View>
      <Label style={{ color: colors.green }}>
        {t('p2p.dashboard.buyVolume', { amount: fmtAmount(buyVolume, 2) })}
      </Label>
      <Label style={{ color: colors.red }}>
        {t('p2p.dashboard.sellVolume', { amount: fmtAmount(sellVolume, 2) })}
      </Label>
    </>
  )
}

/**
 * Equal flex gives both cards of a row the same width, and stretch gives them the same height even
 * if only one has extra lines.
 */
const styles = StyleSheet.create({
  tiles: { gap: spacing.md },
  row: { alignItems: 'stretch', gap: spacing.md },
  card: { flex: 1, gap: 4, padding: spacing.md },
  bar: { flexDirection: 'row', height: 4, marginVertical: 4, overflow: 'hidden', borderRadius: 2 },
})
