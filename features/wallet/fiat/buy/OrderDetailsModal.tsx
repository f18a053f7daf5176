/*
 * Shows one buy order in a bottom sheet, with the parts that fit its state. The facts of the order
 * come first, then the bank account while a transfer is still to be made, then a note on progress,
 * and last the buttons to settle it. Rules imported from buyRules decide which parts appear, so
 * the sheet changes by itself when the caller passes a newer state of the order.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { phoneTime } from '#/core/format/time'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Divider } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty, GoldNote, Loading, SuccessBox } from '#/core/ui/states'
import { Pill, Title } from '#/core/ui/text'
import { coinText, fiatText, gatewayName, rateText, type FiatOrder } from '#/features/wallet/fiat/fiatRules'
import { useBadge } from '#/features/wallet/fiat/useBadge'
import { BankDetailsBlock, CopyRow, DetailRow } from './BankDetailsBlock'
import { receivingAccountQuery } from './buyQueries'
import { atPartner, buyBadge, mayCancel, mayMarkPaid } from './buyRules'
import { SettleButtons } from './SettleButtons'
import type { useSettlement } from './useSettlement'

/**
 * The sheet is open exactly while there is an order, so the caller closes it by passing undefined.
 * The settlement is handed in so that the screen's other buttons can share it.
 */
interface OrderDetailsModalProps {
  order: FiatOrder | undefined
  settlement: ReturnType<typeof useSettlement>
  onClose: () => void
}

/**
 * Cancelling and marking as paid are separate rights: an order that may be cancelled but not
 * marked as paid gets the cancel button alone.
 */
export function OrderDetailsModal({ order, settlement, onClose }: OrderDetailsModalProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={order !== undefined} onClose={onClose} title={t('wallet.fiatDeposit.orderDetails')}>
      {order && (
        <View style={styles.content}>
          <Details order={order} />
          {order.gateway === 'bank_transfer' && mayMarkPaid(order) && <PaymentDetails order={order} />}
          <Progress order={order} />
          {mayCancel(order) && (
            <SettleButtons settlement={settlement} orderNo={order.orderNo} payable={mayMarkPaid(order)} />
          )}
        </View>
      )}
    </BottomSheet>
  )
}

function Details({ order }: { order: FiatOrder }) {
  const { t } = useTranslation()
  const badge = useBadge(buyBadge)(order)
  // A missing rate or fee becomes 0, and rows for values of 0 are left out, so the user never
  // reads a rate or fee of zero that may just be unknown. A fee is given two decimals: 1.5 appears
  // as 1.50 before the currency.
  const { exchangeRate = 0, feeAmount = 0, cryptoCurrency, fiatCurrency, createdAt } = order
  const row = (key: TextIn<'wallet.fiatDeposit'>, value: string) => (
    <DetailRow label={t(`wallet.fiatDeposit.${key}`)} value={value} />
  )
  const rate = rateText(exchangeRate)
  return (
    <View>
      <CopyRow label={t('wallet.fiatDeposit.orderNo')} value={order.orderNo} />
      {row('amount', fiatText(order))}
      {row('crypto', coinText(order, ['USDT']))}
      {exchangeRate > 0 &&
        row('rate', t('wallet.fiatDeposit.rateLine', { crypto: cryptoCurrency, rate, fiat: fiatCurrency }))}
      {feeAmount > 0 && row('fee', `${feeAmount.toFixed(2)} ${fiatCurrency}`)}
      {row('method', gatewayName(order))}
      <DetailRow
        label={t('wallet.fiatDeposit.status')}
        value={<Pill tone={badge.tone} text={badge.text} style={styles.badge} />}
      />
      {createdAt !== '' && row('date', phoneTime(createdAt))}
    </View>
  )
}

function PaymentDetails({ order }: { order: FiatOrder }) {
  const { t } = useTranslation()
  // The account is asked for by the order's own currency, not by the one now chosen in the form.
  // This component is mounted only for a bank transfer that can still be marked as paid, so other
  // orders do not cause the request.
  const account = useQuery(receivingAccountQuery(order.fiatCurrency))
  return (
    <>
      <Divider />
      <Title style={styles.title}>{t('wallet.fiatDeposit.paymentDetails')}</Title>
      <QueryView
        query={account}
        loading={<Loading pad={24} />}
        empty={<Empty text={t('wallet.fiatDeposit.noBankDetails')} />}
      >
        {(details) => details && <BankDetailsBlock details={details} orderNo={order.orderNo} />}
      </QueryView>
    </>
  )
}

/** Says that the partner or the exchange works on the order, or that it is completed. */
function Progress({ order }: { order: FiatOrder }) {
  // The partner is checked before the status, so an order it is still handling shows the partner's
  // note even if its status is PAID. Orders that match none of the cases show nothing.
  const { t } = useTranslation()
  const note = (key: 'processingViaBanxa' | 'paymentBeingConfirmed') => (
    <GoldNote title={t(`wallet.fiatDeposit.${key}`)} text={t(`wallet.fiatDeposit.${key}Desc`)} />
  )
  if (atPartner(order)) return note('processingViaBanxa')
  if (order.status === 'PAID') return note('paymentBeingConfirmed')
  return order.status === 'COMPLETED' ? <SuccessBox text={t('wallet.fiatDeposit.paymentConfirmed')} /> : null
}

const styles = StyleSheet.create({
  content: { gap: spacing.md },
  title: { fontSize: 15 },
  badge: { alignSelf: 'center' },
})
