/*
 * Lists a trader's figures, open positions and recent trades below the profit card. TraderDetails
 * takes the mapped profile and history and fetches nothing itself. overviewRows picks the figures
 * worth a row, while positions and trades go through Rows and end in the same Entry layout, each
 * with its own note.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtCoins, fmtPct, fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import { writeShortTime } from '#/core/format/time'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { LabelValueTable, type LabelValueRow } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, Span, Title } from '#/core/ui/text'
import { toneOf, twoDecimals } from '#/features/copy-trading/copyFigures'
import { SideTag } from '#/features/copy-trading/OrderPills'
import type { TraderPerfHistory, TraderPosition, TraderProfileData, TraderTrade } from './traderRows'

/**
 * The cut keeps the first 20 in the order the profile lists them; nothing is sorted here.
 */
const TRADES_SHOWN = 20

interface TraderDetailsProps {
  profile: TraderProfileData
  history: TraderPerfHistory
}

export function TraderDetails({ profile, history }: TraderDetailsProps) {
  const { t } = useTranslation()
  // Both are arrays even when the answer had none, so their length can be read directly. An empty
  // one drops its whole section, heading included, while the overview always shows.
  const { openPositions, recentTrades } = profile
  return (
    <>
      <Section title={t('bots.monitor.overview')}>
        <LabelValueTable rows={overviewRows(profile, history, t)} />
      </Section>
      {openPositions.length > 0 && (
        <Section title={t('social.copyTrading.account.openPositions')} count={openPositions.length}>
          <Rows items={openPositions}>{(position) => <PositionRow position={position} />}</Rows>
        </Section>
      )}
      {recentTrades.length > 0 && (
        <Section title={t('copyTrading.profile.recentTrades')}>
          <Rows items={recentTrades.slice(0, TRADES_SHOWN)}>{(trade) => <TradeRow trade={trade} />}</Rows>
        </Section>
      )}
    </>
  )
}

/**
 * Optional figures are spread in as a list of one row or none, so a missing one leaves no gap in
 * the table. The largest drawdown is a loss by nature and has the 'down' tone whatever its value.
 */
function overviewRows(profile: TraderProfileData, history: TraderPerfHistory, t: TFunction): LabelValueRow[] {
  // Text and sign come from the same call, so the colour goes with the figure as it is written.
  const profitRow = (label: string, value: number): LabelValueRow => {
    const { text, sign } = fmtSignedPnl(value)
    return { label, value: text, tone: pnlTone(sign) ?? 'plain' }
  }
  // A profile without a positive sum falls back to the history: 0 there and 1200 here shows 1200.
  // asCopyTrader chooses the same way, so the copy sheet is given the same sum when there is one.
  const managed = profile.aum > 0 ? profile.aum : history.aum
  // Either sign of copiers is enough. Copiers who broke even have a profit of 0 but more than 0
  // orders, and their row still shows.
  const hasCopiers = profile.followerPnl !== 0 || profile.followerOrders > 0
  return [
    profitRow(t('copyTrading.profile.totalPnlUsdt'), profile.totalProfit),
    {
      label: t('bots.backtest.totalReturn'),
      value: fmtPct(profile.totalReturnPct),
      tone: toneOf(profile.totalReturnPct),
    },
    ...(managed > 0 ? [{ label: t('copyTrading.profile.aum'), value: twoDecimals(managed) }] : []),
    ...(history.principal > 0
      ? [{ label: t('copyTrading.profile.leadPrincipal'), value: twoDecimals(history.principal) }]
      : []),
    ...(hasCopiers ? [profitRow(t('copyTrading.profile.copierPnl'), profile.followerPnl)] : []),
    { label: t('copyTrading.profile.maxDd'), value: twoDecimals(profile.maxDrawdown), tone: 'down' },
    { label: t('bots.backtest.winRate'), value: `${profile.winRate}%` },
  ]
}

interface SectionProps {
  title: string
  /**
   * Left out, no number follows the title. The check is against undefined, so a 0 would be
   * written.
   */
  count?: number
  children: ReactNode
}
const Section = ({ title, count, children }: SectionProps) => (
  <View style={styles.section}>
    <Title style={styles.heading}>
      {title}
      {count !== undefined && <Span style={styles.count}> {count}</Span>}
    </Title>
    <Card style={styles.card}>{children}</Card>
  </View>
)

/**
 * Positions and trades carry no id, so the place in the list is the key. That suits rows without
 * state of their own; a row that kept state would hand it to its neighbour when the list shifts.
 */
function Rows<Item>({ items, children }: { items: readonly Item[]; children: (item: Item) => ReactNode }) {
  return items.map((item, place) => (
    <View key={place}>
      {place > 0 && <Divider />}
      {children(item)}
    </View>
  ))
}

interface EntryProps {
  /**
   * Entry reads only symbol, long and pnl, the fields both kinds have. Whatever differs comes in
   * through note and children.
   */
  of: TraderPosition | TraderTrade
  /** Below the pair. */
  note: string
  /** Below the result. */
  children?: ReactNode
}
function Entry({ of, note, children }: EntryProps) {
  const profit = fmtSignedPnl(of.pnl)
  return (
    <Row between style={styles.row}>
      <View style={styles.words}>
        <Row style={styles.pair}>
          <Body style={styles.symbol}>{of.symbol}</Body>
          <SideTag long={of.long} />
        </Row>
        {note !== '' && <Label style={styles.note}>{note}</Label>}
      </View>
      <View style={styles.result}>
        <Num tone={pnlTone(profit.sign)}>{profit.text}</Num>
        {children}
      </View>
    </Row>
  )
}

const figure = (value: number) => fmtCoins(value, 4)

function PositionRow({ position }: { position: TraderPosition }) {
  const { t } = useTranslation()
  const { volume, originalVolume, entryPrice } = position
  // A partly closed position shows its first size and the closed part: originalVolume 2 and volume
  // 0.5 give size 2 with 1.5 closed. mapPosition fills a missing originalVolume with volume, which
  // leads to the plain size.
  const sizeText =
    originalVolume > volume
      ? t('trading.orders.sizeWithClosed', {
          size: figure(originalVolume),
          closed: figure(originalVolume - volume),
        })
      : figure(volume)
  const note = `${t('markets.margin.entry')} ${figure(entryPrice)} · ${t('markets.margin.size')} ${sizeText}`
  return <Entry of={position} note={note} />
}

function TradeRow({ trade }: { trade: TraderTrade }) {
  const { t } = useTranslation()
  // win comes from the result the server names, not from the sign of pnl, and anything but 'WIN'
  // counts as a loss. An unknown time is 0 and gives an empty note, which Entry leaves out;
  // formatted, it would be a date in 1970.
  const { win, closeTime } = trade
  return (
    <Entry of={trade} note={closeTime > 0 ? writeShortTime(new Date(closeTime)) : ''}>
      <Pill
        style={styles.outcome}
        tone={win ? 'up' : 'down'}
        text={win ? t('copyTrading.profile.win') : t('copyTrading.profile.loss')}
      />
    </Entry>
  )
}

const styles = StyleSheet.create({
  section: { gap: spacing.sm },
  heading: { fontSize: 16 },
  count: { color: colors.gold },
  card: { paddingVertical: spacing.md },
  row: { gap: spacing.md, paddingVertical: spacing.sm },
  words: { flex: 1, minWidth: 0, gap: 4 },
  pair: { flexWrap: 'wrap', columnGap: spacing.sm, rowGap: 4 },
  symbol: { fontFamily: type.sansBold },
  note: { letterSpacing: 0 },
  result: { alignItems: 'flex-end', gap: 4 },
  outcome: { alignSelf: 'flex-end' },
})
