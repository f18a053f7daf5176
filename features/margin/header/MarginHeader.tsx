/*
 * Draws the head of the margin page: the pair with its leverage, the last price, the chart switch,
 * the wallet type and the hourly interest. The chart switch and the wallet type are written to the
 * margin state, where other margin code reads them; only the open state of the pair picker is
 * local. The price has a component of its own, so a new quote redraws that small part and not the
 * whole header.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { IconCandles } from '#/core/icons/icons'
import { Segmented } from '#/core/inputs/Segmented'
import { ToggleButton } from '#/core/inputs/ToggleButton'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Label, Num, Pill, Text } from '#/core/ui/text'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import { rateText, useNames, useRates, useSelectedPair } from '#/features/margin/selection'
import { usePair } from '#/market-data/spotPrices'
import { PairPicker } from './PairPicker'

export function MarginHeader() {
  const { t } = useTranslation()
  const { symbol } = useNames()
  // May be undefined, and the leverage pill then shows 1x. The name comes from `useNames`, so it
  // does not depend on this record.
  const pair = useSelectedPair()
  const chartShown = useMargin((margin) => margin.chartShown)
  const walletType = useMargin((margin) => margin.walletType)
  const { hourly } = useRates()
  // The picker stays mounted below and is merely told whether it is visible.
  const [picking, setPicking] = useState(false)
  // The button sits inside the heading and not the other way round, so that a screen reader can
  // find the pair as the page's title and still press it.
  return (
    <View style={styles.header}>
      <Row between style={styles.line}>
        <View role="heading" aria-level={1}>
          <Pressable
            role="button"
            aria-label={`${t('margin.selectPair')}: ${symbol}`}
            hitSlop={10}
            onPress={() => setPicking(true)}
            style={fades(styles.pair)}
          >
            <Text style={styles.symbol}>{symbol}</Text>
            <Pill tone="gold" text={`${pair?.maxLeverage ?? 1}x`} style={styles.most} />
            <Text style={styles.arrow}>▾</Text>
          </Pressable>
        </View>
        <Row style={styles.market}>
          <LastPrice symbol={symbol} />
          <ToggleButton
            label={t('trading.chart.toggle')}
            on={chartShown}
            onPress={() => changeMargin({ chartShown: !chartShown })}
          >
            <IconCandles color={chartShown ? colors.green : colors.textMuted} />
          </ToggleButton>
        </Row>
      </Row>
      <Row between style={styles.line}>
        <View style={styles.modes}>
          <Segmented
            compact
            options={[
              { value: 'cross', label: t('markets.futures.cross') },
              { value: 'isolated', label: t('markets.futures.isolated') },
            ]}
            value={walletType}
            onChange={(mode) => changeMargin({ walletType: mode })}
          />
        </View>
        <Row style={styles.rate}>
          <Label>{t('margin.hourlyInterest')}</Label>
          <Num size={13} style={styles.gold}>
            {rateText(hourly)}
          </Num>
        </Row>
      </Row>
      <PairPicker visible={picking} onClose={() => setPicking(false)} />
    </View>
  )
}

/**
 * Asks for the same pair three times, each time for one finished value. Strings that come out
 * alike compare equal between quotes, which a freshly built object would not. Without a quote the
 * texts are "--" and the tone is plain. `chg` is a fraction: 0.0123 is handed on as 1.23 to be
 * written as a percentage.
 */
function LastPrice({ symbol }: { symbol: string }) {
  const price = usePair(symbol, ({ close }) => fmtPrice(close)) ?? '--'
  const change = usePair(symbol, ({ chg }) => fmtPct(chg * 100)) ?? '--'
  const tone = usePair(symbol, ({ chg }) => pnlTone(chg)) ?? 'plain'
  return (
    <>
      <Num size={18} tone={tone}>
        {price}
      </Num>
      <Pill text={change} tone={tone} style={styles.change} />
    </>
  )
}

/**
 * `marginStart: 'auto'` pushes the price and the rate to the end of their line, also when they
 * have wrapped onto a line of their own, where `between` would leave a lone item at the start.
 */
const styles = StyleSheet.create({
  header: { gap: spacing.sm, paddingHorizontal: spacing.md, paddingVertical: spacing.md },
  // On a narrow phone, the end of a line goes below its start.
  line: { flexWrap: 'wrap', gap: spacing.sm },
  pair: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  symbol: { color: colors.text, fontFamily: type.display, fontSize: 18 },
  most: { alignSelf: 'center' },
  arrow: { color: colors.textSecondary, fontSize: 14 },
  market: { gap: spacing.sm, marginStart: 'auto' },
  change: { alignSelf: 'center' },
  modes: { width: 168 },
  rate: { gap: 6, marginStart: 'auto' },
  gold: { color: colors.gold },
})
