import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { useFadeOut } from '#/core/ui/useFadeOut'
import { cardsChanged, stateNow } from '#/features/gift-cards/giftCardQueries'
import type { SentGiftCard } from '#/features/gift-cards/giftCardRecords'

export type CashOutForm = ReturnType<typeof useCashOut>

/** How long a failure is shown: over a list, it would soon pass for the next card's. */
export const PROBLEM_MS = 4000

/** Takes back the money of a card that was never shared. `showing`: whether the list of cards is in sight. */
export function useCashOut(showing: boolean) {
  const { t } = useTranslation()
  const [card, setCard] = useState<SentGiftCard>()
  const refund = useAction<SentGiftCard, true>({
    name: 'gift-card-refund',
    typed: [String(showing)],
    send: async ({ id }) => {
      await apiPost('/uc/giftcard/refund', { id })
      return true
    },
    refresh: cardsChanged,
    lookUp: async ({ id }) => (await stateNow(id)) === 'refunded',
    failureText: t('earn.giftCards.myCards.refundFailed'),
    title: ({ amount, coin }) =>
      ofSubject(t('earn.giftCards.myCards.cashOut'), `${fmtAmount(amount)} ${coin}`, t),
    successText: (_answer, { amount, coin }) =>
      t('giftCards.myCards.refundedToast', { amount: fmtAmount(amount), coin }),
    successTextStandsAlone: true,
    onSuccess: () => setCard(undefined),
  })
  useFadeOut(refund.problem, PROBLEM_MS, refund.clear)
  return {
    /** The card whose money the user is asked about. */
    card,
    busy: refund.busy,
    problem: refund.problem,
    success: refund.success,
    clear: refund.clear,
    ask(next: SentGiftCard) {
      refund.clear()
      setCard(next)
    },
    doRefund: () => card && refund.run(card),
    /** Closes the question. A request that was sent goes on, and the list tells its outcome. */
    cancel: () => setCard(undefined),
  }
}
