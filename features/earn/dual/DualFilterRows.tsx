/*
 * Draws three rows of chips that scroll sideways, with which a list of dual products is filtered
 * and sorted. The current filters come in from the caller and each press sends a complete new set
 * back, so nothing is stored here. Coins and tenors on offer are derived from the products,
 * whereas directions, yield steps and sort orders are fixed.
 */
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { Chip } from '#/core/inputs/Chip'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import type { DualProduct } from './dualRecords'
import { DUAL_MIN_APY_STEPS, filterChoices, type DualFilters } from './dualRules'

interface DualFilterRowsProps {
  products: readonly DualProduct[]
  filters: DualFilters
  onChange: (filters: DualFilters) => void
}

export function DualFilterRows({ products, filters, onChange }: DualFilterRowsProps) {
  const { t } = useTranslation()
  const { coins, tenors } = filterChoices(products)

  // Ties the value to the type of the named filter, so a tenor can't be given a text. A press
  // copies the other filters and replaces this one: pressing 7 days keeps the chosen coin. An
  // empty string or 0 is the value of the chips that lift a filter, and these look active while
  // nothing is chosen. Name and value together make the key, as several filters share a row.
  function chip<Name extends keyof DualFilters>(name: Name, value: DualFilters[Name], label: string) {
    const active = filters[name] === value
    // A sort order is taken back by a second press; the filters have a chip of their own for that.
    const next = active && name === 'sort' ? 'default' : value
    return (
      <Chip
        key={`${name} ${value}`}
        label={label}
        active={active}
        onPress={() => onChange({ ...filters, [name]: next })}
      />
    )
  }

  return (
    <View style={styles.rows}>
      <ChipRow>
        {chip('coin', '', t('dual.filterAllCoins'))}
        {coins.map((coin) => chip('coin', coin, coin))}
      </ChipRow>
      <ChipRow>
        {chip('direction', '', t('dual.filterAllDirections'))}
        {chip('direction', 'BUY_LOW', t('dual.buyLow'))}
        {chip('direction', 'SELL_HIGH', t('dual.sellHigh'))}
        {chip('tenor', 0, t('dual.filterAllTenors'))}
        {tenors.map((days) => chip('tenor', days, t('dual.tenorDays', { days })))}
      </ChipRow>
      <ChipRow>
        {chip('minApy', 0, t('dual.filterAnyApy'))}
        {DUAL_MIN_APY_STEPS.map((step) => chip('minApy', step, `${t('dual.filterMinApy')} ${step}%+`))}
        {chip('sort', 'apy', t('dual.sortApy'))}
        {chip('sort', 'tenor', t('dual.sortTenor'))}
        {chip('sort', 'settle', t('dual.sortSettle'))}
      </ChipRow>
    </View>
  )
}

const ChipRow = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.scroll}
    contentContainerStyle={styles.row}
  >
    {children}
  </ScrollView>
)

/**
 * The negative margin of the scroll area and the padding of its content are equal and cancel out,
 * so the first chip lines up with the rest of the page. Change both together.
 */
const styles = StyleSheet.create({
  rows: { gap: spacing.sm },
  // The rows reach the edges of the screen.
  scroll: { marginHorizontal: -spacing.lg },
  row: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingVertical: 3 },
})
