/*
 * Offers cross and isolated margin as two cards and writes the chosen one to the order's draft.
 * Whether a mode is allowed depends on the tab's contract and on the account's asset mode. A
 * refused mode is dimmed but can still be pressed, because the press is what tells the reason.
 */
import { StyleSheet } from 'react-native'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { ChoiceCard } from '#/core/order-form/ChoiceCard'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { notifyInfo } from '#/core/ui/toast'
import { changeDraft, useOrderDraft } from '#/features/futures/form/draft'
import { isInverse } from '#/features/futures/rules/contracts'
import {
  marginModeRefusal,
  showCrossInterimNote,
  type MarginMode,
} from '#/features/futures/rules/marginModes'
import { useAssetModes, useCrossFlag, useTabContract } from '#/features/futures/tabQueries'

export function MarginModeModal({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  const contract = useTabContract()
  const assetMode = useAssetModes().mode
  const crossFlag = useCrossFlag()
  const current = useOrderDraft((draft) => draft.marginMode)
  // A plain function that is called, not a component: defined as one in here, it would be a new
  // type at each render and its cards would be mounted anew.
  const card = (mode: MarginMode) => {
    // Until the contract is there nothing is refused, and both cards can be chosen.
    const refusal = contract && marginModeRefusal(mode, contract, assetMode)
    return (
      <ChoiceCard
        title={t(mode === 'cross' ? 'markets.futures.cross' : 'markets.futures.isolated')}
        text={t(mode === 'cross' ? 'markets.futures.sheets.cross' : 'markets.futures.sheets.isolated')}
        selected={mode === current}
        dimmed={refusal !== undefined}
        onPress={() => {
          // The refusal is itself the key of the text to show. The draft stays as it is and the
          // sheet stays open for the other choice.
          if (refusal) return notifyInfo(t(refusal))
          changeDraft({ chosenMode: mode })
          onClose()
        }}
      />
    )
  }
  // The note goes by the order's current mode, not by a card that was just refused.
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('markets.futures.form.marginMode')}>
      <RadioGroup style={styles.cards}>
        {card('cross')}
        {card('isolated')}
        {showCrossInterimNote(crossFlag, isInverse(contract), current) && (
          <Text style={styles.note}>{t('markets.futures.crossInterimNote')}</Text>
        )}
      </RadioGroup>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({
  cards: { gap: spacing.md },
  note: { color: colors.red, fontSize: 12 },
})
