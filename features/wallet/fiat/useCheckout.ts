import { focusManager } from '@tanstack/react-query'
import { create } from 'zustand'
import { webPage } from '#/core/api/outsidePages'
import { forgetAtSignOut } from '#/core/api/token'
import { showAlert } from '#/core/overlays/alert'
import { openLink } from '#/core/platform/links'
import { useTranslation } from '#/core/texts/i18n'
import type { FiatOrder } from './fiatRules'

/** Addresses of payment pages by order number: the exchange tells them only once. */
const useCheckouts = create<Partial<Record<string, string>>>()(() => ({}))
forgetAtSignOut(() => useCheckouts.setState({}, true))

/** For a user who has left the form before the answer came, or closes the payment page too early. */
export function keepCheckout(orderNo: string, address: string): void {
  if (address !== '') useCheckouts.setState({ [orderNo]: address })
}
/** A hook, since on a slow line the order may be listed before its payment page is known. */
export const useCheckoutOf = ({ orderNo, status }: FiatOrder): string | undefined =>
  useCheckouts((known) => (status === 'PENDING' ? known[orderNo] : undefined))

/**
 * Opens the payment page in the system's browser, which knows nothing of this session. `onBack` runs when the user
 * returns, to clear texts such as "Redirecting…".
 */
export function useCheckout(): (address: string, onBack?: () => void) => void {
  const { t } = useTranslation()
  return function openCheckout(address, onBack) {
    const page = webPage(address)
    const fail = () => showAlert(t('wallet.fiatDeposit.openLinkFailedTitle'), address)
    if (page === undefined) fail()
    else void showPage(page, onBack).catch(fail)
  }
}

async function showPage(page: string, onBack?: () => void): Promise<void> {
  await openLink(page)
  const stop = focusManager.subscribe((focused) => {
    if (!focused) return
    stop()
    onBack?.()
  })
}
