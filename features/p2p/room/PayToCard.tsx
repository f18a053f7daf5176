/*
 * Shows the buyer the payment details recorded in order.payTo, headed by the amount to send. A
 * notice above the rows tells whether the account may have changed. The upload state comes in from
 * the page and is only passed on to ProofControl.
 */
import { StyleSheet, View } from 'react-native'
import { phoneTime } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Body, Label, Title } from '#/core/ui/text'
import { InfoRow } from './InfoRow'
import type { P2POrder } from './orderRecord'
import { fiatText, isFree } from './orderRules'
import { ProofControl, type PaymentProof } from './ProofControl'

/** Where the buyer sends the money, and how sure that account is. */
export function PayToCard({ order, proof }: { order: P2POrder; proof: PaymentProof }) {
  const { t } = useTranslation()
  // An empty string means that the detail is missing, and its row is left out. The text about
  // missing details depends on method, bank and account only: a holder's name alone gives one row
  // and that text too.
  const { method, bank, holder, account } = order.payTo
  // The rows stay readable whatever isFree says; only the reminder to pay the exact amount and the
  // upload button depend on it.
  return (
    <Card style={styles.card}>
      <Title style={styles.heading}>{t('p2p.order.payTo', { amount: fiatText(order) })}</Title>
      <Notice payTo={order.payTo} />
      <View>
        {method !== '' && <InfoRow label={t('p2p.orderDetail.method')} value={method} />}
        {bank !== '' && <InfoRow copyable label={t('p2p.orderDetail.bank')} value={bank} />}
        {holder !== '' && <InfoRow copyable label={t('p2p.paymentMethods.accountHolder')} value={holder} />}
        {account !== '' && <InfoRow copyable mono label={t('p2p.order.accountNumber')} value={account} />}
      </View>
      {[method, bank, account].every((text) => text === '') && (
        <Body>{t('p2p.order.noPaymentSnapshot')}</Body>
      )}
      {isFree(order) && (
        <>
          <Label style={styles.gold}>{t('p2p.order.payExact')}</Label>
          <ProofControl proof={proof} hasProof={order.proof !== ''} />
        </>
      )}
    </Card>
  )
}

function Notice({ payTo: { notice, fixedAt } }: { payTo: P2POrder['payTo'] }) {
  const { t } = useTranslation()
  if (notice === 'changed') return <ErrorBox framed text={t('p2p.orderDetail.payToChanged')} />
  if (notice === 'mayHaveChanged') return <ErrorBox framed text={t('p2p.orderDetail.payToMayHaveChanged')} />
  // The two warnings about a changed account are handled above as error boxes. Apart from them
  // only a snapshot has something to say, so any other notice draws nothing.
  if (notice !== 'snapshot') return null
  // Compared with undefined rather than tested for truth, because fixedAt may be a number and 0
  // would otherwise count as missing.
  return (
    <Label>
      {fixedAt === undefined
        ? t('p2p.orderDetail.payToSnapshot')
        : t('p2p.orderDetail.payToSnapshotAt', { time: phoneTime(fixedAt) })}
    </Label>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  heading: { color: colors.gold },
  gold: { color: colors.gold },
})
