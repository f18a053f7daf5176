/*
 * Draws the controls that narrow and sort the list of launchpad projects. The filter values belong
 * to the caller: each control shows its value from filters and reports a change through onChange,
 * and the new value comes back with the next render. The only state kept here is whether the price
 * row is unfolded.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Chips } from '#/core/inputs/Chips'
import { Input } from '#/core/inputs/Input'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import type { ProjectFilters, Sort } from './filterRules'

interface ProjectFiltersBarProps {
  filters: ProjectFilters
  /**
   * The names serve both as values and as labels, after a first option for all of them. With an
   * empty list the chips are left out.
   */
  categories: readonly string[]
  /**
   * Gets only the fields that changed, such as the search text alone. The caller has to merge them
   * into the current filters, because choose in useProjects takes a complete set.
   */
  onChange: (next: Partial<ProjectFilters>) => void
}

export function ProjectFiltersBar({ filters, categories, onChange }: ProjectFiltersBarProps) {
  const { t } = useTranslation()
  // Folding the row only hides the fields. The bounds stay in filters and go on limiting the list,
  // so a list can be limited by price while this is false.
  const [byPrice, setByPrice] = useState(false)
  const { status, search, category, sort, minPrice, maxPrice } = filters
  // This is a plain function that returns elements, not a component. A component defined inside
  // the render would be a new type each time, and React would mount the input afresh on each
  // keystroke, losing the focus. The bound is passed on as typed, and visibleProjects turns it
  // into a number.
  const priceField = (name: 'minPrice' | 'maxPrice', hint: string) => (
    <View style={styles.price}>
      <Input
        compact
        value={filters[name]}
        onChangeText={(typed) => onChange({ [name]: typed })}
        placeholder={hint}
        keyboardType="decimal-pad"
      />
    </View>
  )
  // The clear link stands in the price row, so it can be seen only while that row is unfolded. It
  // resets the two bounds and the sort order together, and leaves search, status and category as
  // they are.
  return (
    <View style={styles.filters}>
      <SearchInput
        clears
        placeholder={t('launchpad.searchPlaceholder')}
        value={search}
        onChangeText={(next) => onChange({ search: next })}
      />
      <Segmented<ProjectFilters['status']>
        compact
        value={status}
        onChange={(next) => onChange({ status: next })}
        options={[
          { value: 'all', label: t('common.all') },
          { value: 'live', label: t('earn.launchpad.live') },
          { value: 'upcoming', label: t('earn.launchpad.upcoming') },
          { value: 'ended', label: t('earn.launchpad.ended') },
        ]}
      />
      {categories.length > 0 && (
        <Chips
          value={category}
          onChange={(next) => onChange({ category: next })}
          options={[
            { value: 'all', label: t('earn.launchpad.allCategories') },
            ...categories.map((name) => ({ value: name, label: name })),
          ]}
        />
      )}
      <Row style={styles.line}>
        <View style={styles.sorts}>
          <Chips<Sort>
            value={sort}
            onChange={(next) => onChange({ sort: next })}
            options={[
              { value: 'default', label: t('dual.sortDefault') },
              { value: 'date', label: t('earn.launchpad.sortNewest') },
              { value: 'price', label: t('common.price') },
              { value: 'progress', label: t('earn.rewards.progress') },
            ]}
          />
        </View>
        <TextLink
          role="button"
          aria-expanded={byPrice}
          title={`${t('earn.launchpad.priceRange')} ${byPrice ? '▲' : '▾'}`}
          onPress={() => setByPrice(!byPrice)}
        />
      </Row>
      {byPrice && (
        <Row style={styles.line}>
          {priceField('minPrice', t('p2p.postAd.minPlaceholder'))}
          <Label>–</Label>
          {priceField('maxPrice', t('markets.margin.max'))}
          {(minPrice !== '' || maxPrice !== '' || sort !== 'default') && (
            <TextLink
              role="button"
              title={t('common.clear')}
              onPress={() => onChange({ minPrice: '', maxPrice: '', sort: 'default' })}
            />
          )}
        </Row>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  filters: { gap: spacing.md },
  line: { gap: spacing.md },
  // The row of chips must not run on under the link beside it.
  sorts: { flex: 1, overflow: 'hidden' },
  price: { flex: 1 },
})
