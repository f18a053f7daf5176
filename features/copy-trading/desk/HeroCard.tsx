/*
 * Draws the card at the top of the desk: the combined result of copying, or an invitation where
 * there is nothing to combine. HeroCard gets its figures from summarize and the points of the
 * sparkline from equityCurve, and shows them only with at least one follow. SignedOutHero and the
 * case without follows share Invitation and differ in title, text and button. The sums are made in
 * copyFigures; here they are only formatted, apart from the win rate.
 */
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtCompact, fmtPct } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Cell } from '#/core/ui/Cells'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { equityCurve, signed, summarize, toneOf } from '#/features/copy-trading/copyFigures'
import type { CopyFollow, CopyOrder } from '#/features/copy-trading/copyRows'
import { CopySparkline } from '#/features/copy-trading/CopySparkline'
import { RailCard } from '#/features/copy-trading/RailCard'

/** Shown in place of the portfolio to guests, and to users who copy nobody. */
function Invitation({ title, text, children }: { title?: string; text: string; children: ReactNode }) {
  // The heading is left out only for an undefined title, as with guests. The children are the
  // button that each caller brings along.
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Label>{t('copyTrading.desk.portfolioPnl')}</Label>
      {title !== undefined && <Body style={styles.title}>{title}</Body>}
      <Body style={styles.text}>{text}</Body>
      {children}
    </Card>
  )
}

/**
 * Needs no data: the desk draws it instead of the QueryView with HeroCard when nobody is signed
 * in.
 */
export function SignedOutHero() {
  const { t } = useTranslation()
  return (
    <Invitation text={t('copyTrading.desk.loginPrompt')}>
      <Button title={t('common.login')} onPress={() => router.push('/(auth)/login')} />
    </Invitation>
  )
}

interface HeroCardProps {
  follows: readonly CopyFollow[]
  /** Undefined until the orders are known. */
  orders: readonly CopyOrder[] | undefined
}

/** The result of all copied traders together. */
export function HeroCard({ follows, orders = [] }: HeroCardProps) {
  const { t } = useTranslation()
  // Orders that are still unknown have become an empty list by now, so the card can be drawn
  // before they arrive. Whatever is derived from orders is then worked out from none and may
  // change once they load.
  const { invested, pnl, pnlRate, active, wins, closed } = summarize(follows, orders)
  // Both helpers run before the check for no follows, so they have to cope with empty lists.
  const curve = equityCurve(orders)
  if (follows.length === 0)
    return (
      <Invitation title={t('copyTrading.desk.noCopiesTitle')} text={t('copyTrading.desk.noCopiesBody')}>
        <Button
          title={t('copyTrading.desk.exploreTraders')}
          onPress={() => router.push('/copy-trading/leaderboard')}
        />
      </Invitation>
    )
  // A result of exactly 0 counts as good for the rail. The sparkline needs at least two values, as
  // a single one gives no line. The win rate is a share of the closed orders: 2 wins out of 3
  // closed give Math.round(66.67), so 67%. With none closed the division would be 0 / 0 and print
  // NaN%, hence the dash.
  return (
    <RailCard good={pnl >= 0}>
      <Row between style={styles.result}>
        <View style={styles.grows}>
          <Label>{t('copyTrading.desk.totalPnl')}</Label>
          <Row style={styles.figures}>
            <Num fits size={26} tone={toneOf(pnl)} style={styles.total}>
              {signed(pnl)}
            </Num>
            <Pill tone={toneOf(pnl)} text={fmtPct(pnlRate)} style={styles.rate} />
          </Row>
        </View>
        {curve.length > 1 && (
          <View style={styles.curve}>
            <CopySparkline values={curve} width={104} height={40} />
            <Label style={styles.small}>{t('copyTrading.desk.equityCurve')}</Label>
          </View>
        )}
      </Row>
      <Row style={styles.stats}>
        <Cell label={t('copyTrading.allocated')} unit="USDT">
          {fmtCompact(invested)}
        </Cell>
        <Cell label={t('markets.stocks.active')}>{`${active}`}</Cell>
        <Cell label={t('bots.backtest.winRate')}>
          {closed > 0 ? `${Math.round((wins / closed) * 100)}%` : '—'}
        </Cell>
      </Row>
    </RailCard>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontFamily: type.sansBold, fontSize: 16 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
  result: { gap: spacing.md, alignItems: 'flex-start' },
  figures: { gap: spacing.sm, flexWrap: 'wrap' },
  total: { flexShrink: 1 },
  rate: { alignSelf: 'center' },
  grows: { flex: 1, minWidth: 0, gap: 3 },
  curve: { alignItems: 'flex-end', gap: 2 },
  small: { color: colors.textMuted, fontSize: 11, letterSpacing: 0 },
  stats: {
    gap: spacing.sm,
    paddingTop: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
})
