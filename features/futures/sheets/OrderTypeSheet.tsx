/*
 * Offers the order types that the shown contract allows as a radio group in a bottom sheet. The
 * choice is not kept here: the current type is read from the shared order draft, and a press
 * writes the new one back and closes the sheet through the caller's `onClose`.
 */
import { StyleSheet, View } from 'react-native'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { changeDraft, useDraft } from '#/features/futures/form/draft'
import { orderTypeKeys } from '#/features/futures/form/PriceArea'
import { useTabContract } from '#/features/futures/form/tabQueries'
import { allowedOrderTypes, type FuturesOrderType } from '#/features/futures/rules/contracts'
import { ChoiceCard } from './ChoiceCard'

/**
 * `Record` makes this table complete: a further order type in the union does not compile until it
 * has a text here.
 */
const explained: Record<FuturesOrderType, string> = {
  market: 'mobile.futures.marketDesc',
  limit: 'mobile.futures.limitDesc',
  'stop-market': 'mobile.futures.stopMarketDesc',
}

export function OrderTypeSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  const contract = useTabContract()
  const current = useDraft((draft) => draft.orderType)
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('markets.futures.form.orderType')}>
      <View role="radiogroup" style={styles.cards}>
        {allowedOrderTypes(contract).map((orderType) => (
          <ChoiceCard
            key={orderType}
            title={t(orderTypeKeys[orderType])}
            text={t(explained[orderType])}
            selected={orderType === current}
            onPress={() => {
              changeDraft({ orderType })
              onClose()
            }}
          />
        ))}
      </View>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({ cards: { gap: spacing.md } })
