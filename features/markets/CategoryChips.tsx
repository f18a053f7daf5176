/*
 * Offers the four market categories as a row of chips, with the choice held by the caller: `value`
 * marks the chosen chip and `onChange` reports a press.
 */
import { Chips } from '#/core/inputs/Chips'
import { useTranslation } from '#/core/texts/i18n'
import type { MarketCategory } from './marketLists'

interface CategoryChipsProps {
  value: MarketCategory
  onChange: (category: MarketCategory) => void
  /** A star before the favourites. */
  starred?: boolean
}

export function CategoryChips({ value, onChange, starred = false }: CategoryChipsProps) {
  const { t } = useTranslation()
  // Translated once, as both forms of the first chip's label use it, with the star or without.
  const favorites = t('markets.category.favorites')
  return (
    <Chips
      look="strong"
      options={[
        { value: 'favorites', label: starred ? `★ ${favorites}` : favorites },
        { value: 'hot', label: t('markets.category.hot') },
        { value: 'gainers', label: t('markets.category.gainers') },
        { value: 'losers', label: t('markets.category.losers') },
      ]}
      value={value}
      onChange={onChange}
    />
  )
}
