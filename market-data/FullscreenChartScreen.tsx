import { Stack, useFocusEffect, useLocalSearchParams } from 'expo-router'
import { useCallback } from 'react'
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import { fmtPct, fmtPrice } from '#/core/format/numbers'
import { isTicker } from '#/core/format/text'
import { lockLandscape, lockPortrait } from '#/core/platform/orientation'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { leaveScreen } from '#/core/ui/leaveScreen'
import { Screen } from '#/core/ui/Screen'
import { Text } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { CandleChart } from './CandleChart'
import { isRising } from './spotPairs'
import { usePair } from './spotPrices'

/** Height of the header, the intervals and the space around them. */
const AROUND_CHART = 96

export function FullscreenChartScreen() {
  const { t } = useTranslation()
  const asked = useLocalSearchParams().symbol
  const symbol = isTicker(asked) ? asked : 'BTC/USDT'
  const price = usePair(symbol, ({ close }) => (close > 0 ? fmtPrice(close) : undefined))
  const change = usePair(symbol, ({ chg }) => fmtPct(chg * 100))
  const up = usePair(symbol, isRising) ?? true
  const window = useWindowDimensions()
  const insets = useInsets()
  const height = window.height - insets.top - insets.bottom - AROUND_CHART

  useFocusEffect(
    useCallback(() => {
      lockLandscape().catch(() => {})
      return () => void lockPortrait().catch(() => {})
    }, []),
  )

  const tone = { color: up ? colors.green : colors.red }
  return (
    <Screen edges={['top', 'right', 'bottom', 'left']}>
      <Stack.Screen options={{ headerShown: false, title: symbol, animation: 'fade' }} />
      <View style={styles.header}>
        <Text role="heading" tight style={styles.title}>
          {symbol}
        </Text>
        {price !== undefined && (
          <>
            <Text tight style={[styles.price, font.mono, tone]}>
              {price}
            </Text>
            <Text tight style={[styles.change, font.mono, tone]}>
              {change}
            </Text>
          </>
        )}
        <Pressable
          role="button"
          aria-label={t('common.close')}
          hitSlop={12}
          onPress={leaveScreen}
          style={fades(styles.close)}
        >
          <Text tight style={styles.cross}>
            ✕
          </Text>
        </Pressable>
      </View>
      <View style={styles.chart}>
        <CandleChart alone symbol={symbol} height={Math.max(200, height)} />
      </View>
    </Screen>
  )
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    height: 44,
    paddingHorizontal: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  title: { color: colors.text, fontFamily: type.display, fontSize: 15 },
  price: { fontFamily: type.monoBold, fontSize: 14 },
  change: { fontFamily: type.tradingMono, fontSize: 12 },
  close: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 32,
    height: 32,
    marginStart: 'auto',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.full,
    backgroundColor: colors.surface,
  },
  cross: { color: colors.text, fontSize: 14 },
  chart: { paddingHorizontal: spacing.sm },
})
