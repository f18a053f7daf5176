/*
 * Chooses the buttons for an order from its stage, as `stageOf` reports it. The component runs no
 * request itself: presses go to the deeds, to the release or to the appeal form, all handed in by
 * the caller. The busy flags of deeds and release are joined, so that while one runs the buttons
 * for the others are disabled too. Two buttons that several stages share are built once, before
 * the switch.
 */
import { StyleSheet } from 'react-native'
import { PrivateImage } from '#/core/files/PrivateImage'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { Body } from '#/core/ui/text'
import type { AppealReason } from '#/features/p2p/appeals/appealRecord'
import type { P2POrder } from './orderRecord'
import { stageOf } from './orderRules'
import type { OrderDeeds } from './useOrderDeeds'
import type { Release } from './useRelease'

interface OrderActionsProps {
  order: P2POrder
  deeds: OrderDeeds
  /**
   * Kept apart from the deeds, with a busy flag of its own. `ask` does not send the coins: a
   * confirmation and a sheet for the authenticator code come first.
   */
  release: Release
  /** Opens the form that tells the exchange what is wrong. */
  onAppeal: (reason?: AppealReason) => void
}

/** What buyer or seller can do now. A request to cancel is answered in `RequestCard`, and has to be settled first. */
export function OrderActions({ order, deeds, release, onAppeal }: OrderActionsProps) {
  const { t } = useTranslation()
  const busy = deeds.busy || release.busy
  // Used by the four stages before the order has ended. The title comes from the deeds, since the
  // same press can mean cancelling, asking for a refund or offering one.
  const cancel = (
    <Button
      variant={order.status === 0 ? 'outline' : 'ghost'}
      title={deeds.cancelName}
      loading={deeds.isRunning('cancel')}
      disabled={busy}
      onPress={deeds.confirmCancel}
      style={styles.half}
    />
  )
  // Shown to both sides in the stages after payment, next to a button that names the likeliest
  // complaint of that side. Here the reason is preset to 'other'.
  const otherIssues = (
    <Button
      variant="ghost"
      title={t('p2p.orderDetail.otherIssues')}
      disabled={busy}
      onPress={() => onAppeal('other')}
      style={styles.half}
    />
  )

  // The stage already combines the state of the order with the side the user is on, so no case has
  // to ask who is looking.
  switch (stageOf(order)) {
    case 'pay':
      return (
        <Card style={styles.card}>
          <Button
            title={t('p2p.order.iHavePaid')}
            loading={deeds.isRunning('pay')}
            disabled={busy}
            onPress={deeds.confirmPaid}
          />
          <Row style={styles.row}>
            {order.canMarkPaying && (
              <Button
                variant="outline"
                title={t('p2p.orderDetail.imPayingNow')}
                loading={deeds.isRunning('markPaying')}
                disabled={busy}
                onPress={deeds.markPaying}
                style={styles.half}
              />
            )}
            {cancel}
          </Row>
        </Card>
      )
    // The seller has nothing to do before the money is sent, so the only button is the one to
    // cancel.
    case 'awaitPayment':
      return (
        <Card style={styles.card}>
          <Body style={styles.hint}>{t('p2p.order.sellerWaitHint')}</Body>
          <Row>{cancel}</Row>
        </Card>
      )
    // The seller's side after payment. The proof stands above the button to release, so that it is
    // seen first; an order without one has an empty string here and shows no picture.
    case 'release':
      return (
        <Card style={styles.card}>
          {order.proof !== '' && (
            <Labelled label={t('p2p.orderDetail.paymentProofFromBuyer')}>
              <PrivateImage
                // A new picture has the URL of the old one, so only a new key loads it.
                key={order.proof}
                fileRef={{ cls: 'p2p-proof', rowId: order.id, legacy: order.proof }}
                resizeMode="contain"
                style={styles.proof}
              />
            </Labelled>
          )}
          <Button
            title={t('p2p.orderDetail.releaseCrypto')}
            loading={release.busy}
            disabled={busy}
            onPress={release.ask}
          />
          <Button
            variant="outline"
            title={t('p2p.orderDetail.didntReceivePaymentBtn')}
            disabled={busy}
            onPress={() => onAppeal('buyer_not_paid')}
          />
          <Row style={styles.row}>
            {cancel}
            {otherIssues}
          </Row>
        </Card>
      )
    case 'awaitRelease':
      return (
        <Card style={styles.card}>
          <Body style={styles.hint}>{t('p2p.order.buyerWaitHint')}</Body>
          <Button
            variant="outline"
            title={t('p2p.orderDetail.sellerNotReleased')}
            disabled={busy}
            onPress={() => onAppeal('seller_not_released')}
          />
          <Row style={styles.row}>
            {cancel}
            {otherIssues}
          </Row>
        </Card>
      )
    case 'appeal':
      // No reason is passed, so the form opens with nothing chosen, or with what the draft still
      // holds. A completed order gets here as well.
      return <Button variant="outline" title={t('p2p.orderDetail.appeal')} onPress={() => onAppeal()} />
    case undefined:
      return null
  }
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  row: { gap: spacing.md },
  half: { flex: 1 },
  hint: { color: colors.textSecondary, lineHeight: 20 },
  proof: { width: '100%', height: 220, borderRadius: radius.md },
})
