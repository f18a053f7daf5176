import type { Action } from '#/core/actions/actionOptions'
import { useAction } from '#/core/actions/useAction'
import { useQuestion, type Question } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'

interface CancelOrder<Answer> {
  /** Together with the id this names the order: what is being cancelled on one screen is being cancelled on all. */
  market: string
  id: string
  pair: string
  /**
   * In the question they tell this order from the others: a new one may have moved the rows under the finger.
   * Undefined where `question` names the price itself.
   */
  figures: { price: string; amount: string } | undefined
  /** The buttons need names of their own: the usual "Cancel" would keep the order. */
  question: Required<Pick<Question, 'title' | 'message' | 'confirm' | 'cancel'>>
  send: () => Promise<Answer>
  /** What is said when the exchange gave no reason. */
  failureText: string
  /** The title of the dialog that tells a refusal. */
  failureTitle?: string
  /** Tells a refusal in a toast instead of a dialog. */
  quietly?: boolean
  /** What is said after the cancellation. When left out, the list alone shows it. */
  successText?: (answer: Answer) => string | undefined
  /** As in `useAction`. */
  asToast?: Action<void, Answer>['asToast']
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
    asToast = true,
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
    asToast,
    title: () => ofSubject(question.title, pair, t),
    successText,
    moveOn,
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
