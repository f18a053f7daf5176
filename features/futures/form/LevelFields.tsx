/*
 * Offers a tick box that opens the two price fields for take-profit and stop-loss. Nothing is
 * stored here: the tick and both texts live in the shared order draft, and each change is written
 * straight back to it with changeDraft. Unticking therefore removes the fields but leaves their
 * texts in the draft, ready for the next tick.
 */
import { Pressable, StyleSheet } from 'react-native'
import { TickBox } from '#/core/inputs/TickBox'
import { PriceStepper } from '#/core/order-form/PriceStepper'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'
import { quoteOf } from '#/features/futures/rules/pairs'
import { useFuturesTab } from '#/features/futures/tabState'
import { changeDraft, lastPriceOf, useOrderDraft } from './draft'

/** Take-profit and stop-loss. While hidden they keep their texts, and are not sent. */
export function LevelFields() {
  const { t } = useTranslation()
  const pair = useFuturesTab((tab) => tab.pair)
  const quote = quoteOf(pair)
  // Each value is selected by itself, so a change elsewhere in the draft, such as the amount, does
  // not concern these fields.
  const levelsOn = useOrderDraft((draft) => draft.levelsOn)
  const takeProfit = useOrderDraft((draft) => draft.takeProfit)
  const stopLoss = useOrderDraft((draft) => draft.stopLoss)
  // A function and not a list, so that the last price is looked up when the stepper asks for it. A
  // price read during render would be as old as that render.
  const marketPrices = () => [Number(lastPriceOf(pair))]
  return (
    <>
      <Pressable
        role="checkbox"
        aria-checked={levelsOn}
        hitSlop={{ top: 8, bottom: 8 }}
        onPress={() => changeDraft({ levelsOn: !levelsOn })}
        style={styles.box}
      >
        <TickBox ticked={levelsOn} />
        <Label>{t('markets.futures.tpSl')}</Label>
      </Pressable>
      {levelsOn && (
        <>
          <PriceStepper
            label={t('markets.futures.takeProfit')}
            value={takeProfit}
            onChangeText={(typed) => changeDraft({ takeProfit: typed })}
            marketPrices={marketPrices}
            suffix={quote}
          />
          <PriceStepper
            label={t('markets.futures.stopLoss')}
            value={stopLoss}
            onChangeText={(typed) => changeDraft({ stopLoss: typed })}
            marketPrices={marketPrices}
            suffix={quote}
          />
        </>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, alignSelf: 'flex-start' },
})
