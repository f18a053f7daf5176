import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { useOrderDraft } from '#/features/futures/form/draft'
import { isInverse } from '#/features/futures/rules/contracts'
import { HIGH_LEVERAGE_THRESHOLD } from '#/features/futures/rules/leverage'
import { showCrossInterimNote } from '#/features/futures/rules/marginModes'
import { useCrossFlag, useTabContract } from '#/features/futures/tabQueries'

/** The most important warning about the next order, if there is one. */
export function RiskCaption() {
  const { t } = useTranslation()
  const contract = useTabContract()
  const inverse = isInverse(contract)
  const crossFlag = useCrossFlag()
  const mode = useOrderDraft((draft) => draft.marginMode)
  const isHigh = useOrderDraft((draft) => draft.leverage >= HIGH_LEVERAGE_THRESHOLD)
  const key =
    inverse && !contract?.crossInverseEnabled
      ? 'markets.futures.coinMIsolatedOnly'
      : showCrossInterimNote(crossFlag, inverse, mode)
        ? 'markets.futures.crossInterimNote'
        : isHigh
          ? 'markets.futures.form.highLeverage'
          : undefined
  return key ? <Text style={styles.caption}>{t(key)}</Text> : null
}

const styles = StyleSheet.create({ caption: { color: colors.red, fontSize: 10 } })
