import type { ComponentProps } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { IconSearch } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { Input } from './Input'

interface SearchInputProps extends ComponentProps<typeof Input> {
  value: string
  onChangeText: (text: string) => void
  /** Shows a button that empties the field, once something stands in it. */
  clears?: boolean
  /** Leaves out the magnifier at the end, for a search by amount or where it stands in front. */
  bare?: boolean
}

export function SearchInput({ clears = false, bare = false, ...field }: SearchInputProps) {
  const { t } = useTranslation()
  return (
    <Input
      autoCorrect={false}
      returnKeyType="search"
      {...field}
      rightSlot={
        clears && field.value !== '' ? (
          <Pressable
            role="button"
            aria-label={t('common.clear')}
            hitSlop={{ top: 14, bottom: 14, left: 8, right: 14 }}
            onPress={() => field.onChangeText('')}
            style={fades()}
          >
            <Text style={styles.clear}>✕</Text>
          </Pressable>
        ) : bare ? undefined : (
          <IconSearch size={field.compact ? 16 : 20} />
        )
      }
    />
  )
}

const styles = StyleSheet.create({ clear: { color: colors.textSecondary, fontSize: 13 } })
