import { useAction } from '#/core/actions/useAction'
import { useQuestion, type Question } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'

interface CancelOrder<Answer> {
  /** Together with the id it names the order: what is being cancelled on one screen is being cancelled on all. */
  market: string
  id: string
  pair: string
  /**
   * As in its row. They tell it from the pair's other orders: a new one may have moved the rows under the finger. Undefined
   * where the question itself names the price.
   */
  figures: { price: string; amount: string } | undefined
  /** Its buttons need names of their own: "Cancel" would keep the order. */
  question: Required<Pick<Question, 'title' | 'message' | 'confirm' | 'cancel'>>
  send: () => Promise<Answer>
  /** What is said when the exchange gave no reason. */
  failureText: string
  /** Names a refusal in its dialog. */
  failureTitle?: string
  /** A refusal comes as a toast, too. */
  quietly?: boolean
  /** For a list that doesn't show it at once. */
  successText?: (answer: Answer) => string | undefined
  /** As in `useAction`. */
  moveOn?: (answer: Answer) => void
}

/** Asks first, then cancels. An order counts as being cancelled until the lists show what became of it. */
export function useCancelOrder<Answer>(order: CancelOrder<Answer>) {
  const { t } = useTranslation()
  const {
    market,
    id,
    pair,
    figures,
    question,
    send,
    failureText,
    failureTitle = t('common.error'),
    quietly = false,
    successText,
    moveOn,
  } = order
  const ask = useQuestion({ about: id })
  const { busy, run } = useAction<void, Answer>({
    name: `cancel-${market}-order ${id}`,
    safeToRepeat: true,
    about: id,
    send,
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText,
    asToast: true,
    title: () => ofSubject(question.title, pair, t),
    ...(successText && { successText }),
    ...(moveOn && { moveOn }),
    ...(!quietly && { failureTitle: () => failureTitle }),
  })
  const named =
    figures &&
    `\n\n${t('common.price')}: ${figures.price}\n${t('trading.orders.cols.amount')}: ${figures.amount}`
  const message = question.message + (named ?? '')
  return {
    cancelling: busy,
    askToCancel: () => ask({ ...question, message, danger: true, onConfirm: () => run() }),
  }
}
