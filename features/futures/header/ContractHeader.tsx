import { Pressable, StyleSheet, View } from 'react-native'
import { fmtKnownPrice, fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Num, Pill, Text } from '#/core/ui/text'
import { isInverse } from '#/features/futures/rules/contracts'
import { streamSymbol } from '#/features/futures/rules/pairs'
import { useAssetModes, useTabContract } from '#/features/futures/tabQueries'
import { showInTab, toggleChart, useFuturesTab } from '#/features/futures/tabState'
import { useContractMark, useContractTicker } from '#/market-data/futures/useFuturesStream'
import { PairTools } from '#/market-data/PairTools'
import { FundingCountdown } from './FundingCountdown'
import { RiskCaption } from './RiskCaption'
import { TermChips } from './TermChips'

export function ContractHeader() {
  const pair = useFuturesTab((tab) => tab.pair)
  return (
    <View style={styles.header}>
      <Row between style={styles.line}>
        <View role="heading" aria-level={1} style={styles.shrinks}>
          <Pressable
            role="button"
            hitSlop={10}
            onPress={() => showInTab({ sheet: 'pair' })}
            style={fades(styles.pairButton)}
          >
            <Text numberOfLines={1} fits style={styles.pair}>
              {pair}
            </Text>
            <View style={styles.tag}>
              <Text tight style={styles.tagText}>
                Perp
              </Text>
            </View>
            <Text style={styles.arrow}>▾</Text>
          </Pressable>
        </View>
        <Tools pair={pair} />
      </Row>
      <LastPrice pair={pair} />
      <Row style={styles.terms}>
        <FundingCountdown />
        <TermChips />
      </Row>
      <RiskCaption />
    </View>
  )
}

function LastPrice({ pair }: { pair: string }) {
  const contract = useTabContract()
  const symbol = streamSymbol(pair)
  const last = useContractTicker(symbol, (ticker) => ticker && fmtPrice(ticker.close))
  const change = useContractTicker(symbol, (ticker) => (ticker ? fmtPct(ticker.chg * 100) : '--'))
  const tone = useContractTicker(symbol, (ticker) => pnlTone(ticker?.chg ?? 0)) ?? 'plain'
  const mark = useContractMark(pair, fmtKnownPrice)
  const highest = contract?.leverageList.at(-1)
  return (
    <Row style={styles.prices}>
      <Num fits size={15} weight="700" tone={tone} style={styles.shrinks}>
        {last ?? (isInverse(contract) ? mark : '--')}
      </Num>
      <Pill text={change} tone={tone} />
      {highest !== undefined && <Pill text={`${highest}X`} />}
    </Row>
  )
}

function Tools({ pair }: { pair: string }) {
  const { t } = useTranslation()
  const multiAsset = useAssetModes().mode === 'MULTI_ASSET'
  const chartShown = useFuturesTab((tab) => tab.chartShown)
  return (
    <Row style={styles.tools}>
      <Pressable
        role="button"
        aria-label={t('markets.futures.form.assetMode')}
        hitSlop={11}
        onPress={() => showInTab({ sheet: 'assetMode' })}
        style={fades(styles.badge)}
      >
        <Text fixed style={styles.badgeText}>
          {multiAsset ? 'M' : 'S'}
        </Text>
      </Pressable>
      <PairTools
        pair={pair}
        chartSymbol={streamSymbol(pair)}
        chartShown={chartShown}
        onChart={toggleChart}
        chartIconSize={18}
        fullscreenIconSize={16}
      />
    </Row>
  )
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: spacing.lg, paddingVertical: spacing.md, gap: spacing.sm },
  line: { gap: spacing.md },
  shrinks: { flexShrink: 1 },
  pairButton: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  pair: { flexShrink: 1, color: colors.text, fontFamily: type.display, fontSize: 17 },
  tag: {
    paddingHorizontal: 5,
    paddingVertical: 2,
    borderRadius: radius.sm,
    backgroundColor: colors.goldMuted,
  },
  tagText: { color: colors.gold, fontFamily: type.sansBold, fontSize: 10 },
  arrow: { color: colors.textSecondary, fontSize: 14 },
  prices: { gap: spacing.sm },
  terms: { gap: 10 },
  tools: { gap: spacing.xl },
  badge: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    borderWidth: 1,
    borderColor: colors.textMuted,
  },
  badgeText: { color: colors.textSecondary, fontFamily: type.sansBold, fontSize: 11, lineHeight: 14 },
})
