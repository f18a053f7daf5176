/*
 * Sums up the copy account: totals with a small equity curve, then one row for each trader.
 * `PortfolioSummary` reads the account overview through `QueryView` and hands the result down, so
 * `Totals` and `Breakdown` can rely on having it. The curve alone depends on a second query, the
 * orders, and is left out until they provide enough points. The breakdown appears only if the
 * overview lists at least one trader.
 */
import { StyleSheet, View } from 'react-native'
import { fmtCompact } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Cell } from '#/core/ui/Cells'
import { Card, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonCard } from '#/core/ui/Skeleton'
import { Body, Figure, Label, Num, type NumTone } from '#/core/ui/text'
import {
  equityCurve,
  nameOf,
  signed,
  signedCompact,
  toneOf,
  twoDecimals,
} from '#/features/copy-trading/copyFigures'
import { accountOverviewQuery, copyOrdersQuery } from '#/features/copy-trading/copyQueries'
import type { CopyAccountOverview } from '#/features/copy-trading/copyRows'
import { CopySparkline } from '#/features/copy-trading/CopySparkline'
import { RailCard } from '#/features/copy-trading/RailCard'

/** What the copied positions are worth together, and what each trader has brought. */
export const PortfolioSummary = () => (
  <View style={styles.summary}>
    <QueryView query={useAccountQuery(accountOverviewQuery)} loading={<SkeletonCard height={220} />}>
      {(overview) => (
        <>
          <Totals overview={overview} />
          {overview.perTrader.length > 0 && <Breakdown entries={overview.perTrader} />}
        </>
      )}
    </QueryView>
  </View>
)

/**
 * The figures come ready from `overview`; nothing is added up here. Only the curve is derived,
 * from the orders.
 */
function Totals({ overview }: { overview: CopyAccountOverview }) {
  const { t } = useTranslation()
  // Until the orders are read, or if reading them fails, the curve is made from an empty list. The
  // totals don't wait for them and show no error on their behalf.
  const curve = equityCurve(useAccountQuery(copyOrdersQuery).data ?? [])
  const { unrealizedPnl, realizedPnl } = overview
  // An unrealized profit of exactly 0 counts as good; only a loss turns the card. The sparkline
  // needs at least two values, since a single point makes no line. The two counts go through
  // template strings, so that a 0 is passed on as the text `0`.
  return (
    <RailCard good={unrealizedPnl >= 0}>
      <Row between style={styles.row}>
        <View style={styles.cell}>
          <Label style={styles.capitals}>{t('social.copyTrading.account.openEquity')}</Label>
          <Num fits size={26}>
            {twoDecimals(overview.openEquity)}
          </Num>
          <Label>
            {t('bots.backtest.mUnrealized')} <Num tone={toneOf(unrealizedPnl)}>{signed(unrealizedPnl)}</Num>
          </Label>
        </View>
        {curve.length > 1 && <CopySparkline values={curve} width={110} height={50} />}
      </Row>
      <Row style={[styles.row, styles.ruled]}>
        <Cell label={t('social.copyTrading.account.marginInUse')} unit="USDT">
          {fmtCompact(overview.marginInUse)}
        </Cell>
        <Cell label={t('social.copyTrading.account.realizedLifetime')} tone={toneOf(realizedPnl)} unit="USDT">
          {signedCompact(realizedPnl)}
        </Cell>
        <Cell label={t('social.copyTrading.account.futuresAvailable')} unit="USDT">
          {fmtCompact(overview.availableToAllocate)}
        </Cell>
      </Row>
      <Row style={styles.row}>
        <Cell
          label={t('social.copyTrading.account.committedBudget')}
          unit="USDT"
          note={t('copyTrading.account.committedBudgetCap')}
        >
          {fmtCompact(overview.committedBudget)}
        </Cell>
        <Cell label={t('home.default.hero.stats.users')}>{`${overview.activeTraders}`}</Cell>
        <Cell label={t('social.copyTrading.account.openPositions')}>{`${overview.openPositions}`}</Cell>
      </Row>
    </RailCard>
  )
}

/**
 * Each entry is a row of four columns: the trader with the number of open positions, then the
 * allocated amount, the unrealized and the realized profit.
 */
function Breakdown({ entries }: { entries: CopyAccountOverview['perTrader'] }) {
  const { t } = useTranslation()
  // The key is the place in the list, so two entries with the same `traderId` still get different
  // keys. The first row has a rule above it too, which parts it from the title.
  return (
    <Card>
      <Label style={styles.capitals}>{t('social.copyTrading.account.perTraderTitle')}</Label>
      {entries.map((entry, place) => (
        <Row key={place} style={[styles.row, styles.ruled, styles.entry]}>
          <View style={[styles.cell, styles.trader]}>
            <Body numberOfLines={1} style={styles.name}>
              {nameOf(entry.traderName, entry.traderId, t)}
            </Body>
            <Label style={styles.small}>
              {t('copyTrading.account.openCount', { n: entry.openPositions })}
            </Label>
          </View>
          <EntryFigure label={t('copyTrading.allocated')} value={twoDecimals(entry.allocated)} />
          <EntryFigure
            label={t('bots.backtest.mUnrealized')}
            value={signed(entry.unrealizedPnl)}
            tone={toneOf(entry.unrealizedPnl)}
          />
          <EntryFigure
            label={t('bots.backtest.mRealized')}
            value={signed(entry.realizedPnl)}
            tone={toneOf(entry.realizedPnl)}
          />
        </Row>
      ))}
    </Card>
  )
}

/**
 * One column of a breakdown row, the value above its label. Without a `tone`, as for the allocated
 * amount, the number keeps its default color, because that amount is neither gain nor loss.
 */
const EntryFigure = ({ label, value, tone }: { label: string; value: string; tone?: NumTone }) => (
  <View style={styles.figure}>
    <Num fits size={13} tone={tone}>
      {value}
    </Num>
    <Figure fits style={[styles.small, styles.plain]}>
      {label}
    </Figure>
  </View>
)

/**
 * In a breakdown row `trader` comes after `cell` in the style list, so its flex of 1.3 replaces
 * the 1. With three figures of 0.9 the shares add up to 4: of 320 points left after the gaps, the
 * trader gets 104 and each figure 72. A `minWidth` of 0 lets a column become narrower than its
 * text, so a long name or number can't push the others aside.
 */
const styles = StyleSheet.create({
  summary: { gap: spacing.md, padding: spacing.lg, paddingBottom: spacing.md },
  row: { gap: spacing.sm, alignItems: 'flex-start' },
  ruled: { paddingTop: spacing.md, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  cell: { flex: 1, minWidth: 0, gap: 3 },
  capitals: { textTransform: 'uppercase', fontSize: 11 },
  small: { color: colors.textMuted, fontSize: 11, letterSpacing: 0 },
  plain: { fontFamily: type.sans },
  entry: { marginTop: spacing.md },
  trader: { flex: 1.3 },
  name: { fontSize: 13 },
  figure: { flex: 0.9, minWidth: 0, alignItems: 'flex-end', gap: 3 },
})
