import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { IconCheckCircle } from '#/core/icons/icons'
import { PickerPage, PickerRows } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'

export interface PickerOption<Value extends string> {
  value: Value
  label: string
  detail?: string
  icon?: ReactNode
}

interface PickerListProps<Value extends string> {
  visible: boolean
  onClose: () => void
  title: string
  options: readonly PickerOption<Value>[]
  value?: Value | null
  /** The list closes by itself afterwards. */
  onSelect: (value: Value) => void
}

/** One out of many, on a page of its own, with search. */
export function PickerList<Value extends string>(props: PickerListProps<Value>) {
  const { visible, onClose, title, options, value, onSelect } = props
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  const wanted = search.trim().toLowerCase()
  const close = () => {
    setSearch('')
    onClose()
  }
  return (
    <PickerPage
      visible={visible}
      onClose={close}
      title={title}
      search={search}
      onSearch={setSearch}
      searchHint={t('common.search', 'Search')}
    >
      <PickerRows
        items={options.filter(({ label, detail = '' }) =>
          `${label} ${detail}`.toLowerCase().includes(wanted),
        )}
        keyOf={(option) => option.value}
        emptyText={t('wallet.history.search.noResults', 'No matching records')}
        renderItem={(item) => (
          <OptionRow
            option={item}
            selected={item.value === value}
            onPress={() => {
              onSelect(item.value)
              close()
            }}
          />
        )}
      />
    </PickerPage>
  )
}

interface OptionRowProps<Value extends string> {
  option: PickerOption<Value>
  selected: boolean
  onPress: () => void
}

function OptionRow<Value extends string>({ option, selected, onPress }: OptionRowProps<Value>) {
  const { label, detail, icon } = option
  return (
    <Pressable
      role="radio"
      aria-label={detail ? `${label}, ${detail}` : label}
      aria-checked={selected}
      onPress={onPress}
      style={({ pressed }) => [styles.row, selected && styles.selected, pressed && styles.pressed]}
    >
      {icon}
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.label}>
          {label}
        </Text>
        {detail ? (
          <Text numberOfLines={1} style={styles.detail}>
            {detail}
          </Text>
        ) : null}
      </View>
      {selected && <IconCheckCircle size={20} color={colors.green} />}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 56,
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.lg,
  },
  selected: { backgroundColor: colors.greenMuted },
  pressed: { backgroundColor: colors.hover },
  words: { flex: 1, gap: 2 },
  label: { color: colors.text, fontSize: 15, fontWeight: '600' },
  detail: { color: colors.textSecondary, fontSize: 12 },
})
