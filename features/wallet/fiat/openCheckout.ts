import { focusManager } from '@tanstack/react-query'
import { CHECKOUT_DOMAINS } from '#/core/api/config'
import { outsidePage } from '#/core/api/outsidePages'
import { forgetWithSession } from '#/core/api/token'
import { showAlert } from '#/core/overlays/alert'
import { openBrowserPage } from '#/core/platform/browserSession'
import type { TFunction } from '#/core/texts/i18n'
import type { FiatOrder } from './fiatRules'

/** Only the pages of those who may take a payment. */
const checkoutPage = (address: string): string | undefined => outsidePage(address, CHECKOUT_DOMAINS)
export const isCheckout = (address: string): boolean => checkoutPage(address) !== undefined

/** Where orders are paid, by their numbers: the exchange tells it only once. */
const checkouts = new Map<string, string>()
forgetWithSession(() => checkouts.clear())

/** For a user who has left the form before the answer came, or closes the payment page too early. */
export function keepCheckout(orderNo: string, address: string): void {
  if (address !== '') checkouts.set(orderNo, address)
}
export const checkoutOf = ({ orderNo, status }: FiatOrder): string | undefined =>
  status === 'PENDING' ? checkouts.get(orderNo) : undefined

/**
 * Hands the payment page to the system's browser, which knows nothing of this session. `onBack` is for words such as
 * "Redirecting…", which are wrong for whoever has come back.
 */
export async function openCheckout(address: string, t: TFunction, onBack?: () => void): Promise<void> {
  const stop = focusManager.subscribe((focused) => {
    if (!focused) return
    stop()
    onBack?.()
  })
  try {
    const page = checkoutPage(address)
    if (!page) throw new Error('Nobody takes payments there')
    await openBrowserPage(page)
  } catch {
    stop()
    showAlert(t('wallet.fiatDeposit.openLinkFailedTitle'), address)
  }
}
