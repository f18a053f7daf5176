/*
 * Supplies the top of a trader's page in two parts: TraderHead with identity, notice and counts,
 * and ProfitCard with the result of the last 30 days and its chart. Both only format what they are
 * given. ProfitCard combines two sources, profile and history, and has to look right while the
 * history is still empty.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { fmtCompact, fmtPct, fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import { IconShield } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, Text } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { nameOf, toneOf } from '#/features/copy-trading/copyFigures'
import { PnlChart } from './PnlChart'
import type { TraderPerfHistory, TraderProfileData } from './traderRows'

/** The trader's name and main figures, and a note when copying is closed. */
export function TraderHead({ profile }: { profile: TraderProfileData }) {
  const { t } = useTranslation()
  const { publicId, pairs, introduction } = profile
  // Empty parts are filtered out before joining, so no separator stands alone. With publicId 'A7'
  // and the pairs BTC, USDT, ETH and SOL the line is '#A7  ·  BTC · USDT · ETH'. With neither it
  // is '' and the label is not rendered.
  const line = [publicId && `#${publicId}`, pairs.slice(0, 3).join(' · ')].filter(Boolean).join('  ·  ')
  return (
    <>
      <Row style={styles.identity}>
        <TraderAvatar avatar={profile.avatar} nickname={profile.nickname} size={56} style={styles.ring} />
        <View style={styles.grows}>
          <Row style={styles.names}>
            <Body numberOfLines={1} style={styles.name}>
              {nameOf(profile.nickname, profile.id, t)}
            </Body>
            {profile.verified && <Text style={styles.tick}>✓</Text>}
            <Pill
              text={profile.forex ? t('account.profile.forex') : t('wallet.history.walletType.contract')}
            />
          </Row>
          {line !== '' && <Label>{line}</Label>}
        </View>
      </Row>
      {profile.unavailable && (
        <Row style={styles.notice}>
          <IconShield size={17} color={colors.gold} />
          <Body style={styles.noticeText}>{t('social.copyTrading.leadDetails.notAvailableBanner')}</Body>
        </Row>
      )}
      <Row style={styles.strip}>
        <StatCol
          label={t('social.copyTrading.filters.sortFollowers')}
          value={fmtCompact(profile.followers)}
        />
        <StatCol label={t('p2p.adDetail.trades')} value={fmtCompact(profile.totalTrades)} />
        <StatCol label={t('bots.backtest.winRate')} value={`${profile.winRate}%`} />
      </Row>
      {introduction !== '' && (
        <Body numberOfLines={3} style={styles.introduction}>
          {introduction}
        </Body>
      )}
    </>
  )
}

/**
 * Takes finished text, so each caller picks its format. Equal flex with minWidth 0 gives the
 * columns the same width, however long a figure is.
 */
const StatCol = ({ label, value }: { label: string; value: string }) => (
  <View style={styles.stat}>
    <Num fits size={16}>
      {value}
    </Num>
    <Label style={styles.small}>{label}</Label>
  </View>
)

interface ProfitCardProps {
  profile: TraderProfileData
  history: TraderPerfHistory
}

/**
 * The amount and the percentage are separate figures: the amount is a running total from the
 * history, the percentage is the profile's own ret30d. Neither is computed from the other, so
 * their signs may differ.
 */
export function ProfitCard({ profile, history }: ProfitCardProps) {
  const { t } = useTranslation()
  // The chart needs its width as a number, so it is derived from the window: 390 - 64 = 326. The
  // hook renders again when the window changes, for instance on rotation. Other paddings on the
  // page or the card would need another number than 64.
  const { width } = useWindowDimensions()
  // mapHistory makes both lists from the same rows, so their lengths match, which PnlChart
  // requires before it draws any date.
  const { equity, labels } = history
  // The figure is the last point of the chart, so the two agree. Without history the profile's
  // total is used. Only a missing point falls back: a last value of 0 stays 0. A single point
  // gives a figure but no chart, as a line needs two.
  const profit = fmtSignedPnl(equity.at(-1) ?? profile.totalProfit)
  return (
    <Card style={styles.chartCard}>
      <Row between>
        <Body style={styles.heading}>{t('copyTrading.profile.cumulativePnl')}</Body>
        <Pill text={t('copyTrading.profile.past30d')} />
      </Row>
      <Row style={styles.profit}>
        <Num fits size={24} tone={pnlTone(profit.sign)} style={styles.shrinks}>
          {profit.text}
        </Num>
        <Label>USDT</Label>
        <Pill tone={toneOf(profile.ret30d)} text={fmtPct(profile.ret30d)} style={styles.rate} />
      </Row>
      {equity.length > 1 ? (
        // The page and the card each keep 16 free on both sides.
        <PnlChart values={equity} labels={labels} width={width - 64} />
      ) : (
        <View style={styles.noChart}>
          <Label>{t('copyTrading.profile.noChart')}</Label>
        </View>
      )}
    </Card>
  )
}

const styles = StyleSheet.create({
  identity: { gap: spacing.md },
  ring: { borderWidth: 2, borderColor: colors.gold },
  grows: { flex: 1, minWidth: 0, gap: 4 },
  names: { gap: 6 },
  name: { flexShrink: 1, fontFamily: type.display, fontSize: 18 },
  tick: { color: colors.green, fontSize: 15 },
  notice: {
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.goldMuted,
  },
  noticeText: { flex: 1, fontSize: 13, lineHeight: 19 },
  strip: { gap: spacing.sm },
  stat: { flex: 1, minWidth: 0, alignItems: 'center', gap: 2 },
  small: { color: colors.textMuted, fontSize: 11 },
  introduction: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
  chartCard: { gap: spacing.sm },
  heading: { fontFamily: type.sansBold },
  profit: { gap: spacing.sm },
  shrinks: { flexShrink: 1 },
  rate: { alignSelf: 'center' },
  noChart: { height: 100, alignItems: 'center', justifyContent: 'center' },
})
