/*
 * Turns one account query into a strip of figures: equity and margin level on top, the risk bar
 * below them, then four sums in a row. The ratio is worked out once and feeds the level pill, the
 * printed number and RiskBar, so the three agree. The selected pair goes into both the level and
 * the bar.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtUsd } from '#/core/format/numbers'
import { showTermInfo } from '#/core/overlays/explainers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { isFirstRead, RetryUnread } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { InfoDot, Label, Num, Pill, type NumTone } from '#/core/ui/text'
import { marginRiskLevel, ratioOf, ratioText } from '#/features/margin/rules/risk'
import { useAccount, useSelectedPair } from '#/features/margin/selection'
import { RiskBar } from './RiskBar'

/**
 * Equity, debt and risk of the account behind the selected pair. Figures that are not known read "--": without their
 * lines, the form below would move under the finger when they come.
 */
export function AccountStrip() {
  const { t } = useTranslation()
  const pair = useSelectedPair()
  const account = useAccount()
  const { data } = account
  // Undefined until the account is read. The checks below go by data and not by the ratio: without
  // data the level reads "--" and the bar gets known as false.
  const ratio = data && ratioOf(data)
  const level = data && marginRiskLevel(ratio, pair)
  // Kept undefined instead of falling back to 0, since a zero would show as a gain: 0 and 12.5
  // both get a "+" and the "up" tone. For a negative value no sign is added here.
  const profit = data?.unrealizedPnl
  // For the tones of equity and debt an unknown value counts as 0, which keeps the placeholder in
  // the plain tone. Equity changes tone only below zero, debt as soon as it is above zero.
  return (
    <View style={styles.strip}>
      <View style={styles.head}>
        <View style={styles.equity}>
          <Label>{t('markets.margin.netEquity')}</Label>
          <Num fits size={24} tone={(data?.netEquityUsd ?? 0) < 0 ? 'down' : 'plain'}>
            {fmtUsd(data?.netEquityUsd)}
          </Num>
        </View>
        <View style={styles.level}>
          {level && <Pill tone={level.tone} text={t(level.label)} style={styles.pill} />}
          {isFirstRead(account) && <Loading pad={0} />}
          <Row>
            <Label>{t('markets.margin.marginLevel')}</Label>
            <InfoDot label={t('markets.margin.marginLevel')} onPress={() => showTermInfo('marginLevel', t)} />
            <Num style={level && { color: level.color }}>{data ? ratioText(ratio) : '--'}</Num>
          </Row>
        </View>
      </View>
      <RiskBar known={data !== undefined} ratio={ratio} pair={pair} />
      <View style={styles.figures}>
        <Sum label={t('markets.margin.totalAssets')}>{fmtUsd(data?.totalEquityUsd)}</Sum>
        <Sum label={t('earn.loans.totalDebt')} tone={(data?.totalDebtUsd ?? 0) > 0 ? 'down' : 'plain'}>
          {fmtUsd(data?.totalDebtUsd)}
        </Sum>
        <Sum label={t('markets.stocks.avail')}>{fmtUsd(data?.availableMarginUsd)}</Sum>
        <Sum
          label={t('margin.unrealizedPnl')}
          tone={profit === undefined ? 'plain' : profit >= 0 ? 'up' : 'down'}
        >
          {profit === undefined ? '--' : `${profit >= 0 ? '+' : ''}${fmtAmount(profit, 2)}`}
        </Sum>
      </View>
      <RetryUnread queries={[account]} text={t('copyTrading.profile.loadFailedBody')} />
    </View>
  )
}

/**
 * Takes text that is already formatted, so placeholders and signs are the caller's business. Each
 * sum has the same flex, which gives the four equal widths whatever their length.
 */
function Sum({ label, tone = 'plain', children }: { label: string; tone?: NumTone; children: string }) {
  return (
    <View style={styles.sum}>
      <Label fits style={styles.small}>
        {label}
      </Label>
      <Num fits size={12} tone={tone}>
        {children}
      </Num>
    </View>
  )
}

/**
 * The automatic start margin holds the level block at the end edge even when the head wraps and
 * the block has a line to itself.
 */
const styles = StyleSheet.create({
  strip: { gap: spacing.md, padding: spacing.md },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: spacing.sm },
  equity: { flexShrink: 1, gap: 2 },
  pill: { alignSelf: 'flex-end' },
  level: { alignItems: 'flex-end', gap: 6, marginStart: 'auto' },
  figures: { flexDirection: 'row', gap: spacing.sm },
  sum: { flex: 1, gap: 2 },
  small: { fontSize: 11, letterSpacing: 0 },
})
