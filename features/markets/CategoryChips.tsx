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
  const favorites = t('markets.category.favorites', 'Favorites')
  return (
    <Chips
      strong
      options={[
        { value: 'favorites', label: starred ? `★ ${favorites}` : favorites },
        { value: 'hot', label: t('markets.category.hot', 'Hot') },
        { value: 'gainers', label: t('markets.category.gainers', 'Gainers') },
        { value: 'losers', label: t('markets.category.losers', 'Losers') },
      ]}
      value={value}
      onChange={onChange}
    />
  )
}
