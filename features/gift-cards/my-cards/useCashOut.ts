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

/** Above a list it would soon be taken for the next card's. */
export const PROBLEM_MS = 4000

/** Takes the money of a card back that was never shared. `showing`: whether its list is what people see. */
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
    /** Asked about, before it is taken back. */
    card,
    busy: refund.busy,
    problem: refund.problem,
    success: refund.success,
    clear: refund.clear,
    ask(next: SentGiftCard) {
      if (refund.busy) return
      refund.clear()
      setCard(next)
    },
    doRefund: () => card && refund.run(card),
    /** What is on its way already goes on, and is told in the list. */
    cancel: () => setCard(undefined),
  }
}
