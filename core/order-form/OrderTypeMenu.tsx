/*
 * Shows the chosen option on a button and opens a bottom sheet with a card for each option. Only
 * whether the sheet is open is kept here; the choice belongs to the parent, comes in as `value`
 * and goes out through `onChange`. The button shows a new label once the parent has rendered with
 * the new value.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { ChoiceCard } from './ChoiceCard'

/**
 * Generic, so that `onChange` hands back the same union of strings that the options are made of,
 * not just any string.
 */
interface OrderTypeMenuProps<Value extends string> {
  /** `text` tells what a type does. */
  options: readonly { value: Value; label: string; text?: string }[]
  value: Value
  onChange: (value: Value) => void
}

/** The kinds of orders, behind a button that names the chosen one. */
export function OrderTypeMenu<Value extends string>({ options, value, onChange }: OrderTypeMenuProps<Value>) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const title = t('markets.futures.form.orderType')
  // A value that is not among the options leaves the button's text empty, and no card is selected.
  const chosen = options.find((option) => option.value === value)?.label ?? ''
  return (
    <>
      <Pressable
        role="button"
        aria-label={`${title}: ${chosen}`}
        aria-expanded={open}
        hitSlop={{ top: 4, bottom: 4 }}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Text tight style={styles.text}>
          {chosen}
        </Text>
        <Text style={styles.arrow}>▾</Text>
      </Pressable>
      <BottomSheet visible={open} onClose={() => setOpen(false)} title={title}>
        <RadioGroup style={styles.cards}>
          {options.map((option) => (
            <ChoiceCard
              key={option.value}
              title={option.label}
              text={option.text}
              selected={option.value === value}
              onPress={() => {
                // Pressing the card that is already chosen reports the same value again, so
                // `onChange` must bear repeats. The sheet closes without waiting for what the
                // parent does with it.
                onChange(option.value)
                setOpen(false)
              }}
            />
          ))}
        </RadioGroup>
      </BottomSheet>
    </>
  )
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 36,
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
  },
  pressed: { backgroundColor: colors.hover },
  text: { color: colors.text, fontFamily: type.displayMedium, fontSize: 13 },
  arrow: { color: colors.textSecondary, fontSize: 12 },
  cards: { gap: spacing.md },
})
