import { Pressable, StyleSheet } from 'react-native'
import { Stepper } from '#/core/inputs/Stepper'
import { TickBox } from '#/core/inputs/TickBox'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'
import { quoteOf } from '#/features/futures/rules/pairs'
import { useFuturesTab } from '#/features/futures/tabState'
import { changeDraft, useOrderDraft } from './draft'
import { usePriceStep } from './PriceArea'

/** Take-profit and stop-loss. While hidden they keep their texts, and are not sent. */
export function LevelFields() {
  const { t } = useTranslation()
  const quote = useFuturesTab((tab) => quoteOf(tab.pair))
  const levelsOn = useOrderDraft((draft) => draft.levelsOn)
  const takeProfit = useOrderDraft((draft) => draft.takeProfit)
  const stopLoss = useOrderDraft((draft) => draft.stopLoss)
  const step = usePriceStep()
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
          <Stepper
            label={t('markets.futures.takeProfit')}
            value={takeProfit}
            onChangeText={(typed) => changeDraft({ takeProfit: typed })}
            step={step}
            suffix={quote}
          />
          <Stepper
            label={t('markets.futures.stopLoss')}
            value={stopLoss}
            onChangeText={(typed) => changeDraft({ stopLoss: typed })}
            step={step}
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
