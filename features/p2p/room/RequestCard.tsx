/*
 * Shows an open request to cancel or refund and offers the buttons that fit the user's side of it.
 * The request comes from the order record, and presses go to the shared deeds object, whose busy
 * flag disables the buttons here together. Nothing is changed locally: the card depends on the
 * order it is given.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Body, Title } from '#/core/ui/text'
import type { P2POrder } from './orderRecord'
import type { OrderDeeds } from './useOrderDeeds'

interface RequestCardProps {
  order: P2POrder
  /**
   * The same value as order.request, but known to exist: the caller checks it first, and the type
   * passes that on, so the card needs no empty case.
   */
  request: NonNullable<P2POrder['request']>
  deeds: OrderDeeds
}

/** One party wants to end the order, and the other has to say yes or no. */
export function RequestCard({ order, request, deeds }: RequestCardProps) {
  const { t } = useTranslation()
  // With isOwn the user can withdraw, with canAnswer accept or reject. With neither, the card only
  // informs. An empty reason selects the sentence without one.
  const { isOwn, canAnswer, reason } = request
  /** The one that settles the request; empty when only the counterparty has it. */
  const button = isOwn ? t('p2p.orderDetail.withdrawRequest') : canAnswer ? t('p2p.orderDetail.reject') : ''
  // Requests exist only at status 0 or 1, so a title that isn't about a refund means an unpaid
  // order. The hint for a buyer who has already paid names the button to press: Withdraw for an
  // own request, Reject for the counterparty's. Without such a button the hint is left out, as it
  // is on a frozen order. While one deed runs, only its own button shows loading, though both
  // answers are disabled.
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>
        {t(order.status === 1 ? 'p2p.myOrders.badge.refundRequested' : 'p2p.order.cancelRequested')}
      </Title>
      <Body>
        {isOwn
          ? t('p2p.order.waitingCounterpartyResponse')
          : reason
            ? t('p2p.order.counterpartyRequested', { reason: t('p2p.order.because', { reason }) })
            : t('p2p.order.counterpartyAsked')}
      </Body>
      {/* "I have paid" is missing until the request is settled, and the time to pay runs on. */}
      {order.status === 0 && order.isBuyer && !order.isFrozen && button !== '' && (
        <Body>{t('p2p.order.paidAlready', { button })}</Body>
      )}
      {canAnswer && (
        <Row style={styles.buttons}>
          <Button
            variant="danger"
            title={t('p2p.order.acceptBtn')}
            loading={deeds.isRunning('accept')}
            disabled={deeds.busy}
            onPress={deeds.accept}
            style={styles.button}
          />
          <Button
            variant="outline"
            title={t('p2p.orderDetail.reject')}
            loading={deeds.isRunning('reject')}
            disabled={deeds.busy}
            onPress={deeds.reject}
            style={styles.button}
          />
        </Row>
      )}
      {isOwn && (
        <Button
          variant="outline"
          title={t('p2p.orderDetail.withdrawRequest')}
          loading={deeds.isRunning('withdraw')}
          disabled={deeds.busy}
          onPress={deeds.withdraw}
        />
      )}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, borderWidth: 1, borderColor: colors.gold },
  title: { color: colors.gold },
  buttons: { gap: spacing.md },
  button: { flex: 1 },
})
