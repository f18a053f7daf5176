/*
 * Lets the owner switch one ad on or off or delete it, each after a question. Confirming starts
 * one of two actions, which share their refresh settings but have their own request, name and
 * texts. `busy` joins the two, so a card can block its buttons during either.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { useAdPriceText } from '#/features/p2p/market/adPrice'
import { adsChanged } from '#/features/p2p/market/adRecord'
import type { OwnAd } from './ownAds'

/** Puts the user's ad online or offline, or deletes it, after asking. */
export function useOwnAd(ad: OwnAd) {
  const { t } = useTranslation()
  const priceText = useAdPriceText()
  const { id, isOnline, sells, coin, fiat } = ad
  /** "Sell USDT/EUR · 0.92 EUR": a merchant may have several ads of one coin. */
  const which = `${ofSubject(t(sells ? 'p2p.sell' : 'p2p.buy'), `${coin}/${fiat}`, t)} · ${priceText(ad)}`
  // Holds the state and the description besides the id, so the subject changes when the ad is
  // switched or its price text changes.
  const ask = useQuestion({ about: `${id} ${isOnline} ${which}` })
  const common = {
    safeToRepeat: true as const,
    refresh: adsChanged,
    busyUntilRefreshed: true,
    failureTitle: () => t('common.error'),
  }

  const switchTitle = t(isOnline ? 'p2p.myAds.goOfflineTitle' : 'p2p.myAds.goOnlineTitle')
  const switching = useAction({
    ...common,
    name: `p2p-ad-switch ${id}`,
    // Sends the wanted state and not a flip: 0 sent twice still means offline, which
    // `safeToRepeat` relies on.
    send: (status: 0 | 1) => apiPost('/uc/p2p/toggle-ad-status', { adId: id, status }),
    failureText: t('p2p.myAds.toggleFailed'),
    title: () => ofSubject(switchTitle, which, t),
  })
  const removing = useAction<void, unknown>({
    ...common,
    name: `p2p-ad-delete ${id}`,
    send: () => apiPost('/uc/p2p/delete-advertisement', { adId: id }),
    failureText: t('p2p.myAds.deleteFailed'),
    title: () => ofSubject(t('p2p.myAds.deleteTitle'), which, t),
  })

  return {
    busy: switching.busy || removing.busy,
    toggle: () =>
      ask({
        title: switchTitle,
        message: `${t(isOnline ? 'p2p.myAds.goOfflineDesc' : 'p2p.myAds.goOnlineDesc')}\n\n${which}`,
        // The status is the opposite of the one shown: an online ad sends 0, an offline one 1.
        onConfirm: () => switching.run(isOnline ? 0 : 1),
      }),
    remove: () =>
      ask({
        title: t('p2p.myAds.deleteTitle'),
        message: `${t('p2p.myAds.deleteDesc')}\n\n${which}`,
        confirm: t('common.delete'),
        danger: true,
        onConfirm: () => removing.run(),
      }),
  }
}
