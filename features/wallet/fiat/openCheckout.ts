import { CHECKOUT_DOMAINS } from '#/core/api/config'
import { outsidePage } from '#/core/api/outsidePages'
import { showAlert } from '#/core/overlays/alert'
import { openBrowserPage } from '#/core/platform/browserSession'
import type { TFunction } from '#/core/texts/i18n'

/** Only the pages of those who may take a payment. */
const checkoutPage = (address: string): string | undefined => outsidePage(address, CHECKOUT_DOMAINS)
export const isCheckout = (address: string): boolean => checkoutPage(address) !== undefined

/** Hands the payment page to the system's browser, which knows nothing of this session. */
export async function openCheckout(address: string, t: TFunction): Promise<void> {
  try {
    const page = checkoutPage(address)
    if (!page) throw new Error('Nobody takes payments there')
    await openBrowserPage(page)
  } catch {
    showAlert(t('wallet.fiatDeposit.openLinkFailedTitle'), address)
  }
}
