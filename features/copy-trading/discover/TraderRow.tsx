/*
 * Draws one trader as a pressable card: name and rank, the 30-day result beside a sparkline, and
 * three figures at the foot. A press on the row opens the trader, while CopyButton gets the same
 * props as the row except the rank. RowSpark receives the trader's id and a size instead of a
 * curve, so the row itself handles no curve data.
 */
import { StyleSheet, View } from 'react-native'
import { fmtCompact, fmtPct, fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Cell } from '#/core/ui/Cells'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Label, Num } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { toneOf } from '#/features/copy-trading/copyFigures'
import {
  CopyButton,
  openTrader,
  RowSpark,
  TraderName,
  type TraderCardProps,
} from '#/features/copy-trading/TraderCardParts'

/** A trader below the podium. */
export function TraderRow({ rank, ...props }: TraderCardProps & { rank: number }) {
  const { t } = useTranslation()
  // The rank is split off in the signature, so spreading props gives CopyButton just the
  // TraderCardProps. The trader stays inside props because the button needs it as well.
  const { trader } = props
  // The amount takes its tone from the sign of pnl and the percentage from ret30d, so the two can
  // differ in colour. An amount for which pnlTone gives no tone is shown muted.
  const profit = fmtSignedPnl(trader.pnl)
  // The win rate is printed as it comes with a percent sign behind it, so it has to be in percent
  // already: 62 gives 62%, whereas 0.62 would read 0.62%.
  return (
    <PressableRow role="link" onPress={() => openTrader(trader.id)} style={styles.entry}>
      <Card style={styles.card}>
        <Row style={styles.head}>
          <TraderAvatar avatar={trader.avatar} nickname={trader.nickname} size={38} />
          <View style={styles.grows}>
            <TraderName trader={trader} />
            <Label>#{rank}</Label>
          </View>
          <CopyButton {...props} />
        </Row>
        <Row style={styles.head}>
          <View style={styles.grows}>
            <Label style={styles.capitals}>{t('copyTrading.profile.thirtyDayPnl')}</Label>
            <Num fits size={22} tone={toneOf(trader.ret30d)}>
              {fmtPct(trader.ret30d)}
            </Num>
            <Num size={12} tone={pnlTone(profit.sign) ?? 'muted'}>
              {profit.text} USDT
            </Num>
          </View>
          <RowSpark traderId={trader.id} width={96} height={44} />
        </Row>
        <Row style={styles.foot}>
          <Cell label={t('bots.backtest.winRate')}>{`${trader.winRate}%`}</Cell>
          <Cell label={t('p2p.adDetail.trades')}>{fmtCompact(trader.trades)}</Cell>
          <Cell label={t('copyTrading.copiersShort')}>{fmtCompact(trader.followers)}</Cell>
        </Row>
      </Card>
    </PressableRow>
  )
}

/**
 * The space between two cards is the bottom padding of the row itself. CopyDiscoverScreen passes a
 * rowHeight of 196 for these rows, so look at that number too when paddings or lines change here.
 */
const styles = StyleSheet.create({
  entry: { paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
  card: { gap: spacing.md, padding: spacing.md },
  head: { gap: spacing.md },
  grows: { flex: 1, minWidth: 0, gap: 2 },
  capitals: { textTransform: 'uppercase', fontSize: 11 },
  foot: {
    gap: spacing.sm,
    paddingTop: spacing.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
})
