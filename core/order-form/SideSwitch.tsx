/*
 * Draws buy and sell as the two halves of a radio group. The selected side comes from the parent;
 * a press only reports through `onChange`, so the colour moves when the parent renders with the
 * new side.
 */
import { Pressable, StyleSheet } from 'react-native'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'

/**
 * The values are also the ends of text keys, as in `trading.orderForm.buy`: another side would
 * need a text there.
 */
export type OrderSide = 'buy' | 'sell'

/** What an order does: green buys, red sells. */
export function SideSwitch({ side, onChange }: { side: OrderSide; onChange: (side: OrderSide) => void }) {
  const { t } = useTranslation()
  return (
    <RadioGroup style={styles.sides}>
      {(['buy', 'sell'] as const).map((one) => {
        const selected = one === side
        // Worked out for both halves but used only for the selected one; the other shows the
        // group's surface colour.
        const fill = one === 'buy' ? colors.green : colors.red
        return (
          <Pressable
            key={one}
            onPress={() => onChange(one)}
            hitSlop={{ top: 4, bottom: 4 }}
            role="radio"
            aria-checked={selected}
            style={[styles.side, selected && { backgroundColor: fill }]}
          >
            <Text tight style={[styles.label, selected && styles.selected]}>
              {t(`trading.orderForm.${one}`)}
            </Text>
          </Pressable>
        )
      })}
    </RadioGroup>
  )
}

const styles = StyleSheet.create({
  sides: { flexDirection: 'row', borderRadius: radius.sm, backgroundColor: colors.surface },
  side: { flex: 1, height: 36, borderRadius: radius.sm, alignItems: 'center', justifyContent: 'center' },
  label: { fontFamily: type.sansBold, fontSize: 14, color: colors.textSecondary },
  selected: { color: colors.onBrand },
})
