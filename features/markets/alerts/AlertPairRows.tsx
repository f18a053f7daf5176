/*
 * Fills the pair picker for price alerts. The symbols of the price list become options that are
 * filtered by the search text, and a tap hands the option's normalised symbol, such as BTCUSDT, to
 * onSelect. Symbols are unique among the options, so they serve as row keys.
 */
import { StyleSheet } from 'react-native'
import { fmtPrice } from '#/core/format/numbers'
import { PickerRow, PickerRows } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { type } from '#/core/theme/theme'
import { Body, Label, Num } from '#/core/ui/text'
import type { PairChoice } from '#/market-data/PairPickerModal'
import { usePair, usePairSymbols, type SpotPair } from '#/market-data/spotPrices'
import { buildAlertPairOptions, filterAlertPairOptions } from './alertRules'

const everyPair = (pairs: SpotPair[]) => pairs

export function AlertPairRows({ search, onSelect }: PairChoice) {
  const { t } = useTranslation()
  const symbols = usePairSymbols(everyPair)
  const options = buildAlertPairOptions(symbols)
  return (
    <PickerRows
      items={filterAlertPairOptions(options, search)}
      keyOf={(option) => option.symbol}
      emptyText={t('common.noData')}
      renderItem={({ symbol, displayLabel, isCustom }) => (
        <PickerRow onPress={() => onSelect(symbol)}>
          <Body style={styles.name}>
            {isCustom ? t('priceAlerts.useTyped', { symbol: displayLabel }) : displayLabel}
          </Body>
          {isCustom ? <Label>{t('priceAlerts.customSymbol')}</Label> : <Price symbol={displayLabel} />}
        </PickerRow>
      )}
    />
  )
}

/**
 * Takes the pair as the price list writes it, BTC/USDT and not BTCUSDT. A custom option is on no
 * list, so its row shows a label instead of a price.
 */
function Price({ symbol }: { symbol: string }) {
  return <Num>{usePair(symbol, ({ close }) => fmtPrice(close))}</Num>
}

const styles = StyleSheet.create({
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
})
