/*
 * Offers the buttons that cancel an order or mark it as paid. The work is left to the settlement
 * passed in, whose confirm functions receive the order number; its settling flag disables
 * cancelling and shows the other button as loading, wherever the same settlement is in use.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import type { useSettlement } from './useSettlement'

interface SettleButtonsProps {
  settlement: ReturnType<typeof useSettlement>
  orderNo: string
  /**
   * When false, the button for marking as paid is left out and confirmCancelOrder gets true as its
   * second argument.
   */
  payable?: boolean
}

export function SettleButtons({ settlement, orderNo, payable = true }: SettleButtonsProps) {
  const { t } = useTranslation()
  const { settling, confirmMarkPaid, confirmCancelOrder } = settlement
  return (
    <Row style={styles.buttons}>
      <Button
        variant="outline"
        title={t('wallet.fiatDeposit.cancelOrder')}
        disabled={settling}
        onPress={() => confirmCancelOrder(orderNo, !payable)}
        style={styles.button}
      />
      {payable && (
        <Button
          title={t('wallet.fiatDeposit.markAsPaid')}
          loading={settling}
          onPress={() => confirmMarkPaid(orderNo)}
          style={styles.button}
        />
      )}
    </Row>
  )
}

const styles = StyleSheet.create({ buttons: { gap: spacing.md }, button: { flex: 1 } })
