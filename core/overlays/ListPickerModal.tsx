/*
 * Lets people pick one of a fixed list of options in a sheet. The list scrolls by itself inside
 * `ListSheet`, and a tap on a row reports its value and then closes the sheet.
 */
import { FlatList, StyleSheet, View } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Body, Label, Num } from '#/core/ui/text'
import { Choice, ListSheet } from './ListSheet'

interface ListPickerModalProps<Value extends string> {
  visible: boolean
  title: string
  /**
   * Each `value` has to be unique, because it is the key of its row.
   */
  options: { value: Value; label: string; sub?: string | undefined }[]
  /**
   * If no option has this value, no row is ticked.
   */
  selected: Value
  onClose: () => void
  onSelect: (value: Value) => void
  /**
   * Takes each option's `value` as the coin, so it suits only lists of coins.
   */
  showCoinLogo?: boolean
  /**
   * Stands above the list, where it stays in view while the options scroll.
   */
  footerNote?: string | undefined
}

export function ListPickerModal<Value extends string>(props: ListPickerModalProps<Value>) {
  const { visible, title, options, selected, onClose, onSelect, showCoinLogo = false, footerNote } = props
  return (
    <ListSheet
      visible={visible}
      onClose={onClose}
      title={title}
      above={
        footerNote !== undefined && (
          <View style={styles.note}>
            <Label>{footerNote}</Label>
          </View>
        )
      }
    >
      <FlatList
        data={options}
        keyExtractor={(option) => option.value}
        windowSize={5}
        renderItem={({ item: { value, label, sub } }) => (
          <Choice
            selected={value === selected}
            onPress={() => {
              // Also runs for the option that is already selected, so `onSelect` may bring the
              // same value again.
              onSelect(value)
              onClose()
            }}
          >
            {showCoinLogo && <CoinLogo coin={value} size={28} />}
            <Body style={[styles.label, value === selected && styles.selected]}>{label}</Body>
            {sub !== undefined && <Num tone="muted">{sub}</Num>}
          </Choice>
        )}
      />
    </ListSheet>
  )
}

const styles = StyleSheet.create({
  note: { padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  label: { flex: 1, fontFamily: type.sans, fontSize: 15 },
  selected: { color: colors.green, fontFamily: type.sansBold },
})
