import { StyleSheet } from 'react-native'
import { fmtPrice } from '#/core/format/numbers'
import { PickerRow, PickerRows } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { type } from '#/core/theme/theme'
import { Body, Label, Num } from '#/core/ui/text'
import type { PairChoice } from '#/market-data/PairPickerModal'
import { latestPrice, usePairSymbols, type SpotPair } from '#/market-data/spotPrices'
import { buildAlertPairOptions, filterAlertPairOptions } from './alertRules'

const everyPair = (pairs: SpotPair[]) => pairs

/** Its prices are those of the moment it opens: they tell coins of one name apart, nobody trades by them here. */
export function AlertPairRows({ search, onSelect }: PairChoice) {
  const { t } = useTranslation()
  const symbols = usePairSymbols(everyPair)
  const options = buildAlertPairOptions(symbols.map((symbol) => ({ symbol, close: latestPrice(symbol) })))
  return (
    <PickerRows
      items={filterAlertPairOptions(options, search)}
      keyOf={(option) => option.symbol}
      emptyText={t('common.noData')}
      renderItem={({ symbol, displayLabel, lastPrice, isCustom }) => (
        <PickerRow onPress={() => onSelect(symbol)}>
          <Body style={styles.name}>
            {isCustom ? t('priceAlerts.useTyped', { symbol: displayLabel }) : displayLabel}
          </Body>
          {isCustom ? (
            <Label>{t('priceAlerts.customSymbol')}</Label>
          ) : (
            lastPrice !== undefined && <Num>{fmtPrice(lastPrice)}</Num>
          )}
        </PickerRow>
      )}
    />
  )
}

const styles = StyleSheet.create({
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
})
