/*
 * Lets the user pick one option from a searchable list in an overlay. `PickerList` keeps `visible`
 * for the overlay and passes the rest on to `Page`, which holds the search text and narrows the
 * options with each change of it. A press on an `OptionRow` reports the value and then closes. The
 * picked value itself belongs to the caller and comes back in as `value`.
 */
import { useState, type ReactNode } from 'react'
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native'
import { useTranslation } from 'react-i18next'
import { IconCheckCircle, IconClose, IconSearch } from '#/core/icons/icons'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Input } from '#/core/ui/Input'
import { Overlay } from '#/core/ui/Overlay'
import { Empty } from '#/core/ui/states'
import { Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'

export interface PickerOption<Value extends string> {
  /**
   * Has to be unique within the list: it is the row's key and decides which row is marked as
   * selected.
   */
  value: Value
  label: string
  /**
   * Also searched and read aloud, not just drawn under the label.
   */
  detail?: string
  icon?: ReactNode
}

interface PickerListProps<Value extends string> {
  visible: boolean
  /**
   * Called after a choice as well as on leaving without one, so it can't be taken as a sign that
   * nothing was picked.
   */
  onClose: () => void
  title: string
  options: readonly PickerOption<Value>[]
  /**
   * Null, left out or not among the options: no row is marked.
   */
  value?: Value | null
  /** The list closes by itself afterwards. */
  onSelect: (value: Value) => void
}

/** One out of many, on a page of its own, with search. */
export function PickerList<Value extends string>({
  visible,
  onClose,
  title,
  ...list
}: PickerListProps<Value>) {
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={title}>
      <Page title={title} onClose={onClose} {...list} />
    </Overlay>
  )
}

function Page<Value extends string>({
  title,
  onClose,
  options,
  value,
  onSelect,
}: Omit<PickerListProps<Value>, 'visible'>) {
  const { t } = useTranslation()
  const insets = useInsets()
  const [sought, setSought] = useState('')
  // Spaces around the words and capitals don't count: "  BT " becomes "bt". Spaces alone become an
  // empty string, which is falsy and brings back the full list.
  const words = sought.trim().toLowerCase()
  // Label and detail are searched as one string, so a search may run across both: "coin btc" finds
  // the label "Bitcoin" with the detail "BTC", but "btc bitcoin" doesn't. The options keep their
  // order.
  const found = words
    ? options.filter(({ label, detail }) => `${label} ${detail ?? ''}`.toLowerCase().includes(words))
    : options
  // The insets are split: the top one pads the page, the bottom one the list's content, so that
  // rows scroll behind the system's bar and the last one can still be brought above it. `handled`
  // lets the first tap on a row select it while the keyboard is open; by default that tap would
  // just close the keyboard.
  return (
    <View style={[styles.page, { paddingTop: insets.top }]}>
      <View style={styles.head}>
        <Title numberOfLines={1} style={styles.title}>
          {title}
        </Title>
        <Pressable
          role="button"
          aria-label={t('common.close', 'Close')}
          onPress={onClose}
          style={({ pressed }) => [styles.close, pressed && styles.pressed]}
        >
          <IconClose size={20} color={colors.textSecondary} />
        </Pressable>
      </View>
      <View style={styles.search}>
        <Input
          value={sought}
          onChangeText={setSought}
          placeholder={t('common.search', 'Search')}
          autoCorrect={false}
          returnKeyType="search"
          rightSlot={<IconSearch color={colors.textMuted} />}
        />
      </View>
      <FlatList
        data={found}
        keyExtractor={(option) => option.value}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        initialNumToRender={14}
        windowSize={5}
        contentContainerStyle={{ paddingBottom: insets.bottom + spacing.lg }}
        ListEmptyComponent={<Empty text={t('wallet.history.search.noResults', 'No matching records')} />}
        renderItem={({ item }) => (
          <OptionRow
            option={item}
            selected={item.value === value}
            onPress={() => {
              // The value goes out before the list closes, so the caller has it by the time
              // `onClose` runs.
              onSelect(item.value)
              onClose()
            }}
          />
        )}
      />
    </View>
  )
}

interface OptionRowProps<Value extends string> {
  option: PickerOption<Value>
  selected: boolean
  onPress: () => void
}

function OptionRow<Value extends string>({ option, selected, onPress }: OptionRowProps<Value>) {
  const { label, detail, icon } = option
  // The label joins both texts, since it replaces what a screen reader would gather from the
  // children. An empty detail counts as none, which avoids a trailing comma and an empty line.
  return (
    <Pressable
      role="button"
      aria-label={detail ? `${label}, ${detail}` : label}
      aria-pressed={selected}
      accessibilityState={{ selected }}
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

/**
 * In a row's style `pressed` comes after `selected`, so its background wins while a finger is on
 * the selected row. `flex: 1` on `title` and `words` pushes the close button and the check mark to
 * the far edge.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 56,
    paddingLeft: spacing.lg,
    paddingRight: spacing.sm,
  },
  title: { flex: 1 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  search: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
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
