/*
 * Holds the state of the ad form and sends it. The draft, the user's payment methods, the types
 * accepted for the currency and the wallet balance go through `adProblem` on each render, and
 * `submitAd` sends only when that finds nothing. A new ad goes through `placeOnce`, an edit
 * straight to its own endpoint. The returned object is all that the form's cards work with.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useState } from 'react'
import { placeOnce } from '#/core/actions/placeOnce'
import type { Press } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { needList } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { availableOf, readBalances, walletQuery } from '#/core/balances/wallets'
import { fmtSpendable } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { listText, ofSubject } from '#/core/texts/words'
import { adsChanged } from '#/features/p2p/market/adRecord'
import { payTypesQuery } from '#/features/p2p/market/currencies'
import { askOwnAds, mapOwnAd } from '#/features/p2p/my-ads/ownAds'
import { methodLine } from '#/features/p2p/payment-methods/methodForms'
import { paymentMethodsQuery, type PaymentMethod } from '#/features/p2p/payment-methods/paymentMethods'
import { adForm, adProblem, changedDraft, chosenMethods } from './postAdRules'
import type { AdDraft, AdForm, AdProblem } from './postAdRules'

/**
 * An ad locks up what it sells, so one lost answer must not lead to two of them. With another remark or price it is
 * still the same ad: when the first is found, the user can change that in their list.
 */
const postNew = (press: Press, { side, coin, fiat }: AdDraft, form: AdForm) =>
  placeOnce(press, {
    kind: 'ad',
    sent: [side, coin, fiat, form.totalAmount],
    read: async () => needList(await askOwnAds(1, 20)).map(mapOwnAd),
    // `totalAmount` is already normalised by `adForm`, so "1,000" arrives as "1000"; `Number` on
    // the typed text would give NaN and never match.
    isSame: (ad) =>
      ad.sells === (side === 'sell') &&
      ad.coin === coin &&
      ad.fiat === fiat &&
      ad.total === Number(form.totalAmount),
    place: () => apiPost('/uc/p2p/save-advertisement', form),
  })

export type PostAd = ReturnType<typeof usePostAd>

/** `adId` is missing for a new ad. */
export function usePostAd(start: AdDraft, adId: string | undefined, needsIdentity: boolean) {
  const { t } = useTranslation()
  // Only the first `start` counts: a later one does not reach the fields, so an ad to be edited
  // has to be read before this hook first runs.
  const [draft, setDraft] = useState(start)
  // Every edit by the user goes through here, so that the last attempt's outcome is cleared along
  // with the change. `save` is declared further down, which works because this runs only after the
  // render has finished.
  const update = (next: (now: AdDraft) => AdDraft) => {
    setDraft(next)
    save.clear()
  }
  const { coin, fiat } = draft

  const methods = useAccountQuery(paymentMethodsQuery)
  // The query depends on the currency: after a change `accepted` can be undefined until the new
  // types arrive, and `methodState` then lets every usable method pass.
  const payTypes = useQuery(payTypesQuery(fiat))
  const accepted = payTypes.data?.map(({ methodType }) => methodType)
  const wallet = useAccountQuery({ ...walletQuery('funding'), select: readBalances })
  const balance = wallet.data && availableOf(wallet.data, coin)
  const isEdit = adId !== undefined

  const title = t(isEdit ? 'p2p.postAd.update' : 'p2p.postAd.post')
  const save = useAction({
    name: `p2p-post-ad ${adId ?? 'new'}`,
    typed: [JSON.stringify(draft)],
    send: (form: AdForm, press) =>
      isEdit ? apiPost('/uc/p2p/update-advertisement', form) : postNew(press, draft, form),
    refresh: adsChanged,
    failureText: t('p2p.postAd.submitFailed'),
    title: () => ofSubject(title, `${t(`p2p.${draft.side}`)} ${draft.total} ${coin}`, t),
    successText: () => t('common.success'),
    clearForm() {
      // A new ad's form goes back to its start values, while an edit keeps what was typed.
      if (!isEdit) setDraft(start)
    },
    moveOn: () => router.dismissTo('/p2p/my-ads'),
  })
  // After an attempt that may have gone through, the balance is withheld and its check skipped.
  // The first ad may already have locked up the coins: with 100 held and 100 offered, errBalance
  // would otherwise block the repeat that finds out.
  const problem = adProblem(draft, {
    isEdit,
    methods: methods.data,
    accepted,
    balance: save.mayHaveGoneThrough ? undefined : balance,
  })

  function problemWords(found: AdProblem): string {
    const names = (list: PaymentMethod[]) =>
      listText(
        list.map((method) => methodLine(method) || method.methodType),
        t,
      )
    if (found.kind === 'margin') return amountReason(draft.margin, t('dual.invalidAmount'), t)
    if (found.kind === 'errBalance')
      return t('p2p.postAd.errBalance', { coin, bal: fmtSpendable(found.balance, 4) })
    // The remaining kinds double as the last part of their translation key, so a new kind needs a
    // text of the same name.
    if (found.kind !== 'methods') return t(`p2p.postAd.${found.kind}`)
    const { refused, disabled, typeOff } = found.methods
    // Up to three sentences, one for each reason that applies; the empty reasons are `false` and
    // are filtered out.
    return [
      refused.length > 0 && t('p2p.postAd.methodNotUsable', { names: names(refused) }),
      disabled.length > 0 && t('p2p.postAd.methodDisabled', { names: names(disabled) }),
      typeOff.length > 0 && t('p2p.postAd.methodTypeOffForFiat', { names: names(typeOff), fiat }),
    ]
      .filter(Boolean)
      .join(' ')
  }

  return {
    isEdit,
    draft,
    change: (part: Partial<AdDraft>) => update((now) => changedDraft(now, part)),
    toggleMethod: (id: string) =>
      update((now) => {
        // Ids of methods the user no longer has are dropped here: ticking "2" with "99" and "1"
        // stored leaves "1" and "2". A new id goes to the end, which keeps the order of ticking.
        const ids = chosenMethods(now, methods.data)
        return { ...now, methodIds: ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id] }
      }),
    methods,
    accepted,
    balance,
    chosen: chosenMethods(draft, methods.data),
    needsIdentity,
    title,
    problem: problem ? problemWords(problem) : '',
    busy: save.busy,
    error: save.problem,
    submitAd() {
      // `adForm` tells an edit by the presence of `adId`, so that is handed over only for one.
      if (!problem) save.run(adForm(draft, { methods: methods.data, needsIdentity, ...(isEdit && { adId }) }))
    },
  }
}
