/*
 * Shows the screen for buying coins with fiat money, behind a gate for users who are signed out.
 * The form comes first; a purchase paid by bank transfer then adds a card with the account to pay
 * into, and the recent orders follow. Pressing an order opens its details in a sheet. The card and
 * the sheet share one settlement, and both are checked against the same list of orders, so a
 * change in that list reaches them.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Card, Row } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { Label, Num, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { FiatOrders } from '#/features/wallet/fiat/FiatOrders'
import { banxaStatusQuery, fiatOrdersQuery } from '#/features/wallet/fiat/fiatQueries'
import { coinText, fiatText, type FiatOrder } from '#/features/wallet/fiat/fiatRules'
import { GatewaySwitch } from '#/features/wallet/fiat/GatewaySwitch'
import { useBadge } from '#/features/wallet/fiat/useBadge'
import { BankDetailsBlock, DetailRow } from './BankDetailsBlock'
import { BuyCard } from './BuyCard'
import { buyBadge, isPurchase, mayMarkPaid } from './buyRules'
import { OrderDetailsModal } from './OrderDetailsModal'
import { SettleButtons } from './SettleButtons'
import { useBuy } from './useBuy'
import { useSettlement } from './useSettlement'

export function FiatDepositScreen() {
  const { t } = useTranslation()
  // Read here already, so that the offer is known by the time the user has signed in.
  useQuery(banxaStatusQuery)
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.fiatDeposit.mobileTitle')}
      title={t('wallet.fiatDeposit.mobileTitle')}
      message={t('wallet.fiatDeposit.loginPrompt')}
    >
      <FiatDeposit />
    </SignedOutGate>
  )
}

function FiatDeposit() {
  const { t } = useTranslation()
  // The hook sits here and not in the card, since this component also needs the pending transfer
  // and the means to close it.
  const form = useBuy()
  const { transfer, closeTransfer } = form
  const badgeOf = useBadge(buyBadge)

  // This remembers which order was pressed. The sheet shows the matching order from the list and
  // falls back on this copy when the list no longer holds it.
  const [opened, setOpened] = useState<FiatOrder>()
  const orders = useAccountQuery(fiatOrdersQuery)
  // The order as it stands now, not as it was when its row was pressed.
  const order = opened && (orders.data?.find(({ orderNo }) => orderNo === opened.orderNo) ?? opened)

  // Perhaps paid or cancelled on another phone: the user must not transfer the money any more.
  const transferOrder = orders.data?.find(({ orderNo }) => orderNo === transfer?.orderNo)
  // An order that is not in the list yet leaves the card open, because there is no status to go
  // by. This runs while rendering, so the condition has to turn false once the transfer is closed;
  // it does, since without a transfer there is no order number to match.
  if (transferOrder && !mayMarkPaid(transferOrder)) {
    closeTransfer(transferOrder.orderNo)
    form.clearSuccess()
  }

  // Runs with the number of the settled order, whether it was settled from the card or from the
  // sheet. Both places are told, because the same order can be shown in each.
  const settlement = useSettlement((settled) => {
    closeTransfer(settled)
    // The user may have opened another order by the time the answer arrives. The updater therefore
    // looks at the order open now and closes the sheet only if the numbers agree.
    setOpened((now) => (now?.orderNo === settled ? undefined : now))
    form.clearSuccess()
  })

  return (
    <Screen edges={['bottom']}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Label>{t('wallet.fiatDeposit.mobileSubtitle')}</Label>
        <Gathered queries={[form.gateway.offer]}>
          <GatewaySwitch gateway={form.gateway} />
          <BuyCard form={form} />
          {transfer && (
            <Card style={styles.card}>
              <Row between>
                <Title style={styles.title}>{t('wallet.fiatDeposit.bankTransferDetails')}</Title>
                <TextLink
                  role="button"
                  title={t('wallet.fiatDeposit.dismiss')}
                  onPress={() => closeTransfer(transfer.orderNo)}
                />
              </Row>
              {/* The form above no longer shows the sum. */}
              <DetailRow label={t('wallet.fiatDeposit.amount')} value={<Num>{transfer.sum}</Num>} />
              <BankDetailsBlock details={transfer.details} orderNo={transfer.orderNo} />
              <SettleButtons settlement={settlement} orderNo={transfer.orderNo} />
            </Card>
          )}
          <FiatOrders
            title={t('wallet.fiatDeposit.recentBuyOrders')}
            empty={t('wallet.fiatDeposit.noOrders')}
            shows={isPurchase}
            describe={(one) => ({
              given: fiatText(one),
              received: coinText(one, ['USDT']),
              tone: 'plain',
              status: badgeOf(one),
            })}
            onOpen={setOpened}
          />
        </Gathered>
      </ScrollView>
      <OrderDetailsModal order={order} settlement={settlement} onClose={() => setOpened(undefined)} />
    </Screen>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  card: { gap: spacing.md },
  title: { flexShrink: 1, fontSize: 15 },
})
