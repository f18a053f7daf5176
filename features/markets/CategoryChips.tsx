import { useTranslation } from 'react-i18next'
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import type { MarketCategory } from './marketLists'

interface Props {
  value: MarketCategory
  onChange: (category: MarketCategory) => void
  /** A star before the favourites. */
  starred?: boolean
}

export function CategoryChips({ value, onChange, starred = false }: Props) {
  const { t } = useTranslation()
  const favourites = t('markets.category.favorites', 'Favorites')
  const categories: [MarketCategory, string][] = [
    ['favorites', starred ? `★ ${favourites}` : favourites],
    ['hot', t('markets.category.hot', 'Hot')],
    ['gainers', t('markets.category.gainers', 'Gainers')],
    ['losers', t('markets.category.losers', 'Losers')],
  ]
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
      {categories.map(([category, label]) => {
        const chosen = category === value
        return (
          <Pressable
            key={category}
            onPress={() => onChange(category)}
            hitSlop={{ top: 6, bottom: 6 }}
            role="button"
            aria-pressed={chosen}
            style={[styles.chip, chosen && styles.chosen]}
          >
            <Text maxFontSizeMultiplier={1.3} style={[styles.label, chosen && styles.chosenLabel]}>
              {label}
            </Text>
          </Pressable>
        )
      })}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  row: { gap: spacing.sm },
  chip: {
    height: 34,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.full,
    backgroundColor: colors.surface,
    justifyContent: 'center',
  },
  chosen: { backgroundColor: colors.brand },
  label: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 13 },
  chosenLabel: { color: colors.onBrand, fontFamily: type.sansBold },
})
