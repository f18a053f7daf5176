import { focusManager } from '@tanstack/react-query'
import { create } from 'zustand'
import { useQuestion } from '#/core/actions/useQuestion'
import { CHECKOUT_DOMAINS } from '#/core/api/config'
import { outsidePage } from '#/core/api/outsidePages'
import { forgetAtSignOut } from '#/core/api/token'
import { showAlert } from '#/core/overlays/alert'
import { openBrowserPage } from '#/core/platform/browserSession'
import { useTranslation } from '#/core/texts/i18n'
import type { FiatOrder } from './fiatRules'

/** A page of those who are known to take payments. */
export const isKnownCheckout = (address: string): boolean =>
  outsidePage(address, CHECKOUT_DOMAINS) !== undefined
const isSecure = (address: string): boolean => URL.canParse(address) && new URL(address).protocol === 'https:'

/** Where orders are paid, by their numbers: the exchange tells it only once. */
const useCheckouts = create<Partial<Record<string, string>>>()(() => ({}))
forgetAtSignOut(() => useCheckouts.setState({}, true))

/** For a user who has left the form before the answer came, or closes the payment page too early. */
export function keepCheckout(orderNo: string, address: string): void {
  if (address !== '') useCheckouts.setState({ [orderNo]: address })
}
/** On a slow line the order may stand in the list before this is known. */
export const useCheckoutOf = ({ orderNo, status }: FiatOrder): string | undefined =>
  useCheckouts((known) => (status === 'PENDING' ? known[orderNo] : undefined))

/**
 * Hands the payment page to the system's browser, which knows nothing of this session. The exchange may have found a gateway
 * that this app hasn't heard of: then the user sees first where it leads. `onBack` is for words such as "Redirecting…",
 * which are wrong for whoever has come back.
 */
export function useCheckout(): (address: string, onBack?: () => void) => void {
  const { t } = useTranslation()
  const ask = useQuestion()
  return function openCheckout(address, onBack) {
    const fail = () => showAlert(t('wallet.fiatDeposit.openLinkFailedTitle'), address)
    const isKnown = isKnownCheckout(address)
    if (!isKnown && !isSecure(address)) return fail()
    const { origin, href } = new URL(address)
    ask({
      title: t('wallet.fiatDeposit.redirectingGateway'),
      message: origin,
      confirm: t('common.continue'),
      isNeeded: !isKnown,
      onConfirm: () => void showPage(href, onBack).catch(fail),
    })
  }
}

async function showPage(page: string, onBack?: () => void): Promise<void> {
  const stop = focusManager.subscribe((focused) => {
    if (!focused) return
    stop()
    onBack?.()
  })
  await openBrowserPage(page).catch((failure: unknown) => {
    stop()
    throw failure
  })
}
