/*
 * Shows the answer of a backtest as two headline figures, an equity curve and a grid of smaller
 * metrics. The record's values arrive as unknown, so each passes through a reader of
 * `backtestRules`, and a figure that is missing reads "--". Tones are picked from the raw values,
 * not from the written texts.
 */
import { useMemo } from 'react'
import { StyleSheet, View } from 'react-native'
import { exactNumber, type ServerRecord } from '#/core/answers/readAnswer'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { EquityCurve } from '#/features/bots/console/EquityCurve'
import {
  cc,
  ccInk,
  ccRadius,
  ccSpace,
  ccToneColor,
  toneOf,
  type CcTone,
} from '#/features/bots/console/palette'
import { BracketPanel, GlowInset } from '#/features/bots/console/panels'
import { Reveal } from '#/features/bots/console/Reveal'
import { MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { amountText, countText, readCurve, signedPercent, winRateText } from './backtestRules'

/**
 * A new run clears the result first, so this panel leaves the screen and mounts again with the
 * next answer.
 */
export function ResultPanel({ result }: { result: ServerRecord }) {
  const { t } = useTranslation()
  // The same list as long as the result is the same: `EquityCurve` runs its animation for each new one.
  const curve = useMemo(() => readCurve(result.equityCurve), [result])
  // Each name is both a text key under `bots.backtest` and the React key of its cell, so it may
  // appear only once. A metric without a tone falls back to 'dim', which the cells draw in the
  // normal text colour. `?? null` makes undefined and null alike, so a missing drawdown isn't red.
  const metrics: { name: TextIn<'bots.backtest'>; value: string; tone?: CcTone }[] = [
    { name: 'mTrades', value: countText(result.tradeCount) },
    { name: 'mWinRate', value: winRateText(result.winRate) },
    {
      name: 'mMaxDd',
      value: signedPercent(result.maxDrawdownPct),
      tone: (result.maxDrawdownPct ?? null) === null ? 'dim' : 'red',
    },
    { name: 'mRealized', value: amountText(result.realizedPnl) },
    { name: 'mUnrealized', value: amountText(result.unrealizedPnl) },
    { name: 'mFees', value: amountText(result.totalFees), tone: 'amber' },
    { name: 'mFinalEquity', value: amountText(result.finalEquity) },
    { name: 'mPoints', value: countText(result.seriesLength) },
    { name: 'mSharpe', value: amountText(result.sharpe), tone: 'cyan' },
  ]
  // A line needs two points, so a shorter curve is left out together with its heading. The heading
  // counts the points that are drawn, which can differ from the server's `seriesLength` in the
  // grid: [1, 'x', 2] counts as 2.
  return (
    <Reveal>
      <BracketPanel tabLabel={t('bots.backtest.resultTab')} tone={toneOf(exactNumber(result.totalReturnPct))}>
        <View style={styles.row}>
          <Headline
            label={t('bots.backtest.mTotalReturn')}
            value={result.totalReturnPct}
            write={signedPercent}
          />
          <Headline label={t('bots.backtest.mNetPnl')} value={result.netPnl} write={amountText} />
        </View>
        {curve.length >= 2 && (
          <View style={styles.curve}>
            <View style={styles.curveHead}>
              <MicroLabel color={cc.dim}>{t('bots.backtest.equity')}</MicroLabel>
              <Mono size={10} color={cc.faint}>
                {t('bots.backtest.points', { count: curve.length })}
              </Mono>
            </View>
            <EquityCurve data={curve} height={120} />
          </View>
        )}
        <View style={styles.metrics}>
          {metrics.map(({ name, value, tone = 'dim' }) => (
            <View key={name} style={styles.metric}>
              <MicroLabel style={styles.metricName}>{t(`bots.backtest.${name}`)}</MicroLabel>
              <Mono weight="bold" color={tone === 'dim' ? cc.text : ccInk(tone)} numberOfLines={1}>
                {value}
              </Mono>
            </View>
          ))}
        </View>
        <Prose size={11} color={cc.faint}>
          {t('bots.backtest.resultNote')}
        </Prose>
      </BracketPanel>
    </Reveal>
  )
}

interface HeadlineProps {
  label: string
  value: unknown
  /**
   * Receives the raw value, not the number read for the tone.
   */
  write: (value: unknown) => string
}

/**
 * Reads the value twice, as a number for the tone and through `write` for the text: '0.0523' gets
 * its tone from 0.0523 while `signedPercent` writes +5.23%.
 */
function Headline({ label, value, write }: HeadlineProps) {
  const tone = toneOf(exactNumber(value))
  return (
    <GlowInset tone={tone} style={styles.headline}>
      <MicroLabel>{label}</MicroLabel>
      <Mono size={20} weight="bold" color={ccToneColor(tone)}>
        {write(value)}
      </Mono>
    </GlowInset>
  )
}

/**
 * At most three metrics fit in a row, since four at 30% would need 120%; `flexGrow` shares out
 * what is left. `space-between` keeps the values of a row level when one name takes two lines.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: ccSpace.sm },
  headline: { flex: 1 },
  curve: {
    gap: ccSpace.sm,
    padding: ccSpace.md,
    borderRadius: ccRadius.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: cc.line,
    backgroundColor: cc.bg,
  },
  curveHead: { flexDirection: 'row', justifyContent: 'space-between' },
  metrics: { flexDirection: 'row', flexWrap: 'wrap', gap: ccSpace.sm },
  metric: {
    flexGrow: 1,
    flexBasis: '30%',
    justifyContent: 'space-between',
    gap: 4,
    padding: ccSpace.sm,
    borderRadius: ccRadius.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: cc.line,
    backgroundColor: cc.raisedAlt,
  },
  metricName: { fontSize: 10 },
})
