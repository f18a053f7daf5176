/*
 * Releases one gift card at a time and then passes its message to the phone's share sheet. A press
 * on a card either sends the release at once, when the step-up already has its codes, or opens the
 * code form by setting `asking`. A refusal that the step-up takes on opens the same form. The card
 * kept in state is what the step-up's codes are asked for, so it is set before the form opens and
 * dropped together with the codes once the release succeeds or is cancelled.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost, holdSession } from '#/core/api/client'
import { API_BASE } from '#/core/api/config'
import { fmtAmount } from '#/core/format/numbers'
import { shareText } from '#/core/platform/shareText'
import { useOutflowStepUp } from '#/core/step-up/useOutflowStepUp'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { notifyError } from '#/core/ui/toast'
import { useFadeOut } from '#/core/ui/useFadeOut'
import { MOST_AT_ONCE } from '#/features/gift-cards/create/createRules'
import { cardsChanged, findCard, stateNow } from '#/features/gift-cards/giftCardQueries'
import type { SentGiftCard } from '#/features/gift-cards/giftCardRecords'
import { redeemLink } from '#/features/gift-cards/giftCardRules'
import { PROBLEM_MS } from './useCashOut'

export type SharedCard = Pick<SentGiftCard, 'id' | 'code' | 'secretKey' | 'coin' | 'amount'>
type Codes = Record<string, string>

export type ShareForm = ReturnType<typeof useShareCard>

/**
 * Releases a card, so that it can be claimed, and hands key and link to another app. One card at a time: a mailed code
 * is good for one card only. `showing`: whether its outcome has a place on the open tab.
 */
export function useShareCard(showing: boolean, onShared: (card: SharedCard) => void) {
  const { t } = useTranslation()
  const [card, setCard] = useState<SharedCard>()
  const [asking, setAsking] = useState(false)

  const release = useAction<{ card: SharedCard; codes: Codes }, SharedCard>({
    name: 'gift-card-share',
    typed: [String(showing)],
    async send({ card: sent, codes }) {
      // Taken before the first wait and called right after the lookup, so that the check spans
      // that wait and comes before the card is posted.
      const needSameSession = holdSession()
      // An empty id means that the card is known by its code alone so far, while the share call
      // needs the id.
      const found = sent.id ? sent : await findCard(sent.code, MOST_AT_ONCE)
      needSameSession()
      if (!found?.id) throw new Error(t('giftCards.myCards.shareFailed'))
      // The mailed code is bound to the card's id.
      if (!sent.id) setCard(found)
      await apiPost('/uc/giftcard/share', { id: found.id, ...codes })
      return found
    },
    refresh: cardsChanged,
    // Gives the card, completed with its id, if its state is already 'shared', and false
    // otherwise. Without an id the state is not asked for at all.
    async lookUp({ card: sent }) {
      const id = sent.id || (await findCard(sent.code, MOST_AT_ONCE))?.id
      return id !== undefined && (await stateNow(id)) === 'shared' && { ...sent, id }
    },
    failureText: t('giftCards.myCards.shareFailed'),
    title: ({ card: sent }) =>
      ofSubject(t('earn.giftCards.myCards.share'), `${fmtAmount(sent.amount)} ${sent.coin}`, t),
    successText: () => t('giftCards.myCards.sharedToast'),
    onSuccess(released) {
      leave()
      onShared(released)
    },
    moveOn: (released) => void handOver(released),
    onFailure(failure) {
      // `stepUp` is declared below; it is read when this callback runs, after the render has set
      // it.
      if (!stepUp.handleRefusal(failure)) return undefined
      setAsking(true)
      return ''
    },
  })
  // Stays undefined until a card is chosen. Purpose, id, coin and amount all come from the card in
  // state, which is why `send` stores the card it has looked up.
  const stepUp = useOutflowStepUp(
    release,
    card && { purpose: 'giftcard_release', cardId: card.id, coin: card.coin, amount: card.amount },
  )
  useFadeOut(release.problem, PROBLEM_MS, release.clear)

  function leave() {
    setAsking(false)
    setCard(undefined)
    stepUp.reset()
  }

  // A failed share ends in a toast here, so callers can drop the promise with `void`.
  async function handOver({ coin, amount, secretKey, code }: SharedCard) {
    const text = t('giftCards.share.shareMessage', {
      amount: fmtAmount(amount),
      coin,
      key: secretKey || '—',
      link: redeemLink(API_BASE, { code, secretKey }),
    })
    await shareText(text).catch(() => notifyError(t('giftCards.myCards.shareFailed')))
  }

  return {
    /** The card whose codes are asked for. */
    card: asking ? card : undefined,
    stepUp,
    busy: release.busy,
    problem: release.problem,
    success: release.success,
    clear: release.clear,
    shareCard(next: SharedCard) {
      // A press during a send must not replace the card in state, as that card belongs to the
      // running release.
      if (release.sending()) return
      setCard(next)
      // `setCard` takes effect with the next render, so the card is handed to `run` directly.
      if (stepUp.ready()) return release.run({ card: next, codes: stepUp.params() })
      release.clear()
      setAsking(true)
    },
    /** For a card that has been released before. */
    shareAgain: (shared: SharedCard) => void handOver(shared),
    cancel() {
      if (!release.busy) leave()
    },
  }
}
