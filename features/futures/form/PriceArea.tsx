import { Pressable, StyleSheet, Text, View } from 'react-native'
import { fmtPrice, priceDp } from '#/core/format/numbers'
import { Stepper } from '#/core/inputs/Stepper'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Label, Num } from '#/core/ui/text'
import type { FuturesOrderType } from '#/features/futures/rules/contracts'
import { quoteOf, streamSymbol } from '#/features/futures/rules/pairs'
import { showInTab, useFuturesTab } from '#/features/futures/tabState'
import { useContractTicker } from '#/market-data/futures/useFuturesStream'
import { changeDraft, useDraft } from './draft'

export const orderTypeKeys: Record<FuturesOrderType, string> = {
  market: 'markets.futures.market',
  limit: 'markets.futures.limit',
  'stop-market': 'mobile.futures.stopMarket',
}

/** One unit of the last price's last decimal. */
export function usePriceStep(): number {
  const symbol = useFuturesTab((tab) => streamSymbol(tab.pair))
  return 10 ** -useContractTicker(symbol, (ticker) => priceDp(ticker?.close ?? 1))
}

export function PriceArea() {
  const { t } = useTranslation()
  const quote = useFuturesTab((tab) => quoteOf(tab.pair))
  const closing = useDraft((draft) => draft.closing)
  const orderType = useDraft((draft) => draft.orderType)
  const price = useDraft((draft) => draft.price)
  const trigger = useDraft((draft) => draft.trigger)
  const step = usePriceStep()
  return (
    <>
      {!closing && (
        <Pressable
          role="button"
          aria-label={`${t('markets.futures.form.orderType')}: ${t(orderTypeKeys[orderType])}`}
          hitSlop={{ top: 4, bottom: 4 }}
          onPress={() => showInTab({ sheet: 'orderType' })}
          style={({ pressed }) => [styles.picker, pressed && styles.pressed]}
        >
          <Text maxFontSizeMultiplier={1.2} style={styles.chosen}>
            {t(orderTypeKeys[orderType])}
          </Text>
          <Text style={styles.arrow}>▾</Text>
        </Pressable>
      )}
      {closing || orderType === 'market' ? (
        <MarketPrice quote={quote} />
      ) : orderType === 'limit' ? (
        <Stepper
          label={t('markets.futures.form.price')}
          value={price}
          onChangeText={(typed) => changeDraft({ price: typed })}
          step={step}
          suffix={quote}
        />
      ) : (
        <>
          <Stepper
            label={t('markets.futures.form.triggerPrice')}
            value={trigger}
            onChangeText={(typed) => changeDraft({ trigger: typed })}
            step={step}
            suffix={quote}
          />
          <Label style={styles.hint}>{t('markets.futures.form.triggerHint')}</Label>
        </>
      )}
    </>
  )
}

function MarketPrice({ quote }: { quote: string }) {
  const { t } = useTranslation()
  const symbol = useFuturesTab((tab) => streamSymbol(tab.pair))
  const price = useContractTicker(symbol, (ticker) => (ticker ? `${fmtPrice(ticker.close)} ${quote}` : '--'))
  return (
    <View style={styles.market}>
      <Label style={styles.caption}>{t('markets.futures.market')}</Label>
      <Num fits size={13}>
        {price}
      </Num>
    </View>
  )
}

const styles = StyleSheet.create({
  picker: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 36,
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
  },
  pressed: { backgroundColor: colors.hover },
  chosen: { color: colors.text, fontFamily: type.displayMedium, fontSize: 13 },
  arrow: { color: colors.textSecondary, fontSize: 12 },
  hint: { fontSize: 10, letterSpacing: 0, color: colors.textMuted },
  market: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
  },
  caption: { fontSize: 9, lineHeight: 12, color: colors.textMuted },
})
