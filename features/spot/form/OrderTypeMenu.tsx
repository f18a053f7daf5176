/*
 * Shows the current order type on a button and opens a menu over the screen to choose another.
 * Only whether the menu is open is kept here; the chosen type belongs to the parent, which gets it
 * through onChange and passes it back as value.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { OrderTypeButton } from '#/core/inputs/OrderTypeButton'
import { Overlay } from '#/core/overlays/Overlay'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { orderTypes, type OrderType } from './orderRules'

/**
 * The Record type demands an entry for each OrderType. The button and the options both read it, so
 * a type has the same name in both places.
 */
const labelKeys: Record<OrderType, string> = {
  limit: 'trading.orderForm.orderTypes.limit',
  market: 'trading.orderForm.orderTypes.market',
  'stop-market': 'trading.orderForm.orderTypes.stopMarket',
  'trailing-stop': 'trading.orderForm.orderTypes.trailing',
}

export function OrderTypeMenu({
  value,
  onChange,
}: {
  value: OrderType
  onChange: (type: OrderType) => void
}) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  // Shared by the shade, the overlay's own request to close and a choice. The first two leave the
  // order type as it was.
  const close = () => setOpen(false)
  return (
    <>
      <OrderTypeButton text={t(labelKeys[value])} expanded={open} onPress={() => setOpen(true)} />
      <Overlay visible={open} onRequestClose={close} label={t('common.type')}>
        <Pressable aria-hidden tabIndex={-1} onPress={close} style={styles.shade} />
        <View pointerEvents="box-none" style={styles.middle}>
          <View role="radiogroup" style={styles.menu}>
            {orderTypes.map((one) => {
              // Compared with the parent's value, so the tick follows what the parent accepted and
              // not merely the last tap.
              const selected = one === value
              return (
                <Pressable
                  key={one}
                  onPress={() => {
                    // Runs for the selected type too, so the parent has to cope with being given
                    // the value it already has.
                    onChange(one)
                    close()
                  }}
                  role="radio"
                  aria-checked={selected}
                  style={({ pressed }) => [styles.option, (selected || pressed) && styles.pressed]}
                >
                  <Text style={[styles.label, selected && styles.selected]}>{t(labelKeys[one])}</Text>
                  {selected && <Text style={styles.selected}>✓</Text>}
                </Pressable>
              )
            })}
          </View>
        </View>
      </Overlay>
    </>
  )
}

const styles = StyleSheet.create({
  pressed: { backgroundColor: colors.hover },
  shade: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  menu: {
    width: 240,
    padding: spacing.sm,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
  },
  label: { color: colors.text, fontFamily: type.displayMedium, fontSize: 15 },
  selected: { color: colors.green, fontFamily: type.sansBold },
})
