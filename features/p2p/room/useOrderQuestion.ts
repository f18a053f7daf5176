import { useQuestion, type Question } from '#/core/actions/useQuestion'
import { useTranslation } from '#/core/texts/i18n'
import type { P2POrder } from './orderRecord'
import { subjectOf, whichOrder } from './orderRules'

/** `useQuestion` for deeds on an order. Each question ends with the counterparty and the order's number. */
export function useOrderQuestion(order: P2POrder): (question: Question) => void {
  const { t } = useTranslation()
  const ask = useQuestion({ about: subjectOf(order) })
  return (question) => ask({ ...question, message: `${question.message}\n\n${whichOrder(order, t)}` })
}
