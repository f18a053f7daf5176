import { StyleSheet, View } from 'react-native'
import { Chip } from '#/core/inputs/Chip'
import { Input } from '#/core/inputs/Input'
import { FilterSection, FilterSheet } from '#/core/overlays/FilterSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'
import type { PayTypeOption } from '#/features/p2p/market/currencies'
import type { LevelOption } from './marketAds'
import {
  DEFAULT_P2P_FILTERS,
  sortings,
  typedFilterAmount,
  type P2PFilters,
  type Sorting,
} from './marketFilters'

interface P2PFilterSheetProps {
  visible: boolean
  onClose: () => void
  value: P2PFilters
  onApply: (filters: P2PFilters) => void
  payTypes: readonly PayTypeOption[]
  levels: readonly LevelOption[]
  fiat: string
}

export function P2PFilterSheet({ payTypes, levels, fiat, ...sheet }: P2PFilterSheetProps) {
  const { t } = useTranslation()
  const sortWords: Record<Sorting, string> = {
    recommended: t('p2p.filter.recommended'),
    priceLow: t('p2p.filter.priceLow'),
    priceHigh: t('p2p.filter.priceHigh'),
    completion: t('p2p.merchant.card.completion'),
    trades: t('p2p.filter.trades'),
  }
  const any = t('p2p.filter.any')
  return (
    <FilterSheet {...sheet} title={t('p2p.filter.title')} unfiltered={DEFAULT_P2P_FILTERS}>
      {(draft, change) => (
        <>
          <FilterSection title={t('p2p.filter.sortBy')}>
            {sortings.map((sortBy) => (
              <Chip
                key={sortBy}
                label={sortWords[sortBy]}
                active={draft.sortBy === sortBy}
                onPress={() => change({ sortBy })}
              />
            ))}
          </FilterSection>
          <FilterSection title={t('p2p.filter.payment')}>
            {[{ methodType: '', label: any }, ...payTypes].map(({ methodType, label }) => (
              <Chip
                key={methodType}
                label={label}
                active={draft.payType === methodType}
                onPress={() => change({ payType: methodType })}
              />
            ))}
          </FilterSection>
          <FilterSection title={t('p2p.filter.amount')}>
            <View style={styles.field}>
              <Input
                aria-label={t('p2p.filter.amount')}
                placeholder={t('p2p.filter.amountPlaceholder', { fiat })}
                keyboardType="decimal-pad"
                value={draft.amount}
                onChangeText={(typed) => change({ amount: typedFilterAmount(typed) })}
              />
              <Label>{t('p2p.filter.amountHint')}</Label>
            </View>
          </FilterSection>
          {levels.length > 0 && (
            <FilterSection title={t('p2p.filter.merchantLevel')}>
              {[{ level: undefined, name: any }, ...levels].map(({ level, name }) => (
                <Chip
                  key={level ?? 'any'}
                  label={name}
                  active={draft.level === level}
                  onPress={() => change({ level })}
                />
              ))}
            </FilterSection>
          )}
        </>
      )}
    </FilterSheet>
  )
}

const styles = StyleSheet.create({ field: { width: '100%', gap: spacing.sm } })
