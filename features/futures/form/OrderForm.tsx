/*
 * Stacks the parts of the order form, from the mode switch down to the buttons. The parts get no
 * props, since they meet in the shared order draft; only Placing collects the inputs and connects
 * them with sending.
 */
import { StyleSheet, View } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { ActionArea } from './ActionArea'
import { useOrderDraft } from './draft'
import { LevelFields } from './LevelFields'
import { ModeSwitch } from './ModeSwitch'
import { OrderSizing } from './OrderSizing'
import { OrderStatistics } from './OrderStatistics'
import { PriceArea } from './PriceArea'
import { useOrderInputs } from './useOrderInputs'
import { usePlaceOrder } from './usePlaceOrder'

/** Prices and figures subscribe to the market themselves, so that a price tick renders no field. */
export function OrderForm() {
  // Reads this one flag alone, so typing a price or an amount does not render the whole form.
  const closing = useOrderDraft((draft) => draft.closing)
  return (
    <View style={styles.form}>
      <ModeSwitch />
      <PriceArea />
      <OrderSizing />
      {!closing && <LevelFields />}
      {!closing && <OrderStatistics />}
      <Placing />
    </View>
  )
}

/**
 * Kept apart because its inputs change with nearly every entry, and only the buttons should follow
 * them.
 */
function Placing() {
  const inputs = useOrderInputs()
  // Whatever is left after the first two becomes the outcome, so a field added to the hook's
  // result ends up there as well.
  const { validateAndSubmit: press, busy, ...outcome } = usePlaceOrder(inputs)
  return <ActionArea inputs={inputs} busy={busy} outcome={outcome} onPress={press} />
}

const styles = StyleSheet.create({ form: { gap: spacing.sm } })
