/*
 * Offers a single choice from a short list in a bottom sheet. It keeps no state: the parent holds
 * both the visibility and the selected value, and has to update them when the callbacks run. The
 * type parameter ties the options, the selection and `onSelect` together, so a parent with a union
 * of strings gets that union back.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { BottomSheet } from '#/core/ui/BottomSheet'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Body, Label, Num } from '#/core/ui/text'

interface Props<Value extends string> {
  visible: boolean
  title: string
  /**
   * `value` is also the key of the row, so it must be unique within the list. With `showCoinLogo`
   * it is passed to the logo as the coin, so it has to be a coin symbol then.
   */
  options: { value: Value; label: string; sub?: string | undefined }[]
  selected: Value
  onClose: () => void
  onSelect: (value: Value) => void
  showCoinLogo?: boolean
  /**
   * Stands above the options, inside a box. Only undefined leaves the box out; an empty string
   * would still draw it.
   */
  footerNote?: string | undefined
}

export function ListPickerModal<Value extends string>(props: Props<Value>) {
  return (
    <BottomSheet visible={props.visible} onClose={props.onClose} title={props.title}>
      {props.footerNote !== undefined && (
        <View style={styles.note}>
          <Label>{props.footerNote}</Label>
        </View>
      )}
      <ScrollView keyboardShouldPersistTaps="handled">
        {props.options.map(({ value, label, sub }) => {
          const chosen = value === props.selected
          return (
            <Pressable
              key={value}
              onPress={() => {
                // The choice is reported before the sheet is told to close. A tap on the option
                // already chosen does the same, so `onSelect` must cope with the current value.
                props.onSelect(value)
                props.onClose()
              }}
              accessibilityRole="button"
              accessibilityState={{ selected: chosen }}
              style={({ pressed }) => [styles.option, pressed && styles.pressed]}
            >
              {props.showCoinLogo === true && <CoinLogo coin={value} size={28} />}
              <Body style={[styles.label, chosen && styles.chosen]}>{label}</Body>
              {sub !== undefined && <Num tone="muted">{sub}</Num>}
              {chosen && <Text style={styles.tick}>✓</Text>}
            </Pressable>
          )
        })}
      </ScrollView>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({
  note: {
    marginBottom: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
  },
  pressed: { backgroundColor: colors.hover },
  label: { flex: 1, fontFamily: type.sans, fontSize: 15 },
  chosen: { color: colors.green, fontFamily: type.sansBold },
  tick: { color: colors.green, fontSize: 15, fontFamily: type.sansBold },
})
