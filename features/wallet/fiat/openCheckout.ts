import { API_BASE, CHECKOUT_DOMAINS } from '#/core/api/config'
import { showAlert } from '#/core/overlays/alert'
import { openBrowserPage } from '#/core/platform/browserSession'
import { isWithin } from '#/core/platform/domains'
import type { TFunction } from '#/core/texts/i18n'

// A developer's machine has no certificate.
const SCHEME = API_BASE.startsWith('http:') ? /^https?:/i : /^https:/i

/** Only the pages of those who may take a payment. */
export const isCheckout = (address: string): boolean =>
  SCHEME.test(address) && isWithin(address, CHECKOUT_DOMAINS)

/** Hands the payment page to the system's browser, which knows nothing of this session. */
export async function openCheckout(address: string, t: TFunction): Promise<void> {
  try {
    if (!isCheckout(address)) throw new Error('Nobody takes payments there')
    await openBrowserPage(address)
  } catch {
    showAlert(t('wallet.fiatDeposit.openLinkFailedTitle'), address)
  }
}
