/*
 * Shows the screen on which a signed-in user sells coins for fiat money, and holds back its
 * content behind a sign-in gate. One form object from useSell feeds both the gateway switch and
 * the sell card, so a change of gateway reaches the card at once. The list of orders below takes
 * only the badge texts from here and filters for sales by itself.
 */
import { useQuery } from '@tanstack/react-query'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Screen } from '#/core/ui/Screen'
import { Label } from '#/core/ui/text'
import { FiatOrders } from '#/features/wallet/fiat/FiatOrders'
import { banxaStatusQuery } from '#/features/wallet/fiat/fiatQueries'
import { coinText, fiatText } from '#/features/wallet/fiat/fiatRules'
import { GatewaySwitch } from '#/features/wallet/fiat/GatewaySwitch'
import { useBadge } from '#/features/wallet/fiat/useBadge'
import { SellCard } from './SellCard'
import { sellBadge } from './sellRules'
import { useSell } from './useSell'

export function FiatWithdrawScreen() {
  const { t } = useTranslation()
  // Read here already, so that the offer is known by the time the user has signed in.
  useQuery(banxaStatusQuery)
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.fiatWithdraw.mobileTitle')}
      title={t('wallet.fiatWithdraw.mobileTitle')}
      message={t('wallet.fiatWithdraw.loginPrompt')}
    >
      <FiatWithdraw />
    </SignedOutGate>
  )
}

/**
 * A component of its own, so that the hooks of the sell form first run when the gate renders its
 * children.
 */
function FiatWithdraw() {
  const { t } = useTranslation()
  const form = useSell()
  const badgeOf = useBadge(sellBadge)
  // With "handled", a tap on a button gets through while the keyboard is open; otherwise the first
  // tap would only close the keyboard.
  return (
    <Screen edges={['bottom']}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Label>{t('wallet.fiatWithdraw.mobileSubtitle')}</Label>
        <Gathered queries={[form.gateway.offer]}>
          <GatewaySwitch gateway={form.gateway} />
          <SellCard form={form} />
          <FiatOrders
            title={t('wallet.fiatWithdraw.recentSellOrders')}
            empty={t('wallet.fiatWithdraw.noSellOrders')}
            shows={({ direction }) => direction === 'sell'}
            describe={(order) => ({
              given: coinText(order, ['USDT', 'USDC']),
              received: fiatText(order),
              tone: 'up',
              status: badgeOf(order),
            })}
          />
        </Gathered>
      </ScrollView>
    </Screen>
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.md } })
