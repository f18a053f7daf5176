import { useContext, useEffect, useId, useLayoutEffect, useRef } from 'react'
import { openAlert } from '#/core/overlays/alert'
import { ScreenInFront, useIsOpen } from '#/core/overlays/Overlay'
import { useTranslation } from '#/core/texts/i18n'

interface Subject<Choice> {
  /** What is asked about: a position, an order, a pair. The question closes when that is gone or another one. */
  about?: string
  /** What one unit costs now; 0 or undefined when that is unknown or too old. */
  price?: () => number | undefined
  /**
   * The press that led to the question, to be made again when the price has moved on: it checks, and asks anew. It
   * gets the question's `choice`.
   */
  again?: (choice: Choice) => void
}

export interface Question<Choice = unknown> {
  title: string
  message: string
  /** The text of the button that goes ahead; "Confirm" when left out. */
  confirm?: string
  /** For what takes something away or can't be undone. */
  danger?: boolean
  onConfirm: () => void
  /** "Cancel" when left out, or "Back" beside a button that begins with that word, as "Unlink" does in Arabic. */
  cancel?: string
  /** A second way to go ahead. */
  other?: { text: string; onPress: () => void }
  /** For what is done at the price of the moment: which way the price gets worse. */
  worse?: 'higher' | 'lower'
  /** Which of several buttons led here. */
  choice?: Choice
  /** False when nothing has to be asked: the press is the answer. */
  isNeeded?: boolean
  /** For a second question: what the answer to the first has agreed to. */
  deal?: Deal
}

/** How much worse a price may get while people read the first question of a press. */
const TOLERANCE = 0.01

interface Deal {
  worse: 'higher' | 'lower'
  /** The price that was shown. */
  shown: number | undefined
  price: () => number | undefined
  /**
   * How much worse the price may get. Doubles with each question of the same press: in a market that falls fast, nobody
   * could sell otherwise.
   */
  tolerance: number
  /** Asks anew, at the price of now. */
  again: () => void
}
/** What somebody agreed to when its price had already got much worse, while they are asked anew. */
let missed: Deal | undefined
let agreeing: Deal | undefined
/** What somebody agrees to at this moment. A second question that this leads to is bound to the same price. */
export const agreedDeal = (): Deal | undefined => agreeing

/**
 * Asks before something is done. What is confirmed is what was asked: the question goes with its subject, and as soon
 * as another screen covers the one it was asked on. With `worse`, the user is asked anew when the price got much worse.
 *
 *   const ask = useQuestion({ about: order.id })
 *   ask({ title, message, confirm: t('trading.orders.cancel'), danger: true, onConfirm: () => cancel.run(order.id) })
 */
export function useQuestion<Choice>(subject: Subject<Choice> = {}): (question: Question<Choice>) => void {
  const { t } = useTranslation()
  const name = useId()
  const latest = useRef(subject)
  useLayoutEffect(() => {
    latest.current = subject
  })
  const close = useRef<() => void>(undefined)

  const isOpen = useIsOpen()
  const inFront = useContext(ScreenInFront)
  useEffect(() => () => close.current?.(), [subject.about, isOpen, inFront])

  return function ask(question) {
    const { title, message, confirm = t('common.confirm') } = question
    const leave = t(confirm.startsWith(t('common.cancel')) ? 'common.back' : 'common.cancel')
    const { danger = false, onConfirm, other, worse, choice, isNeeded = true } = question
    const price = () => latest.current.price?.()
    const again = () => latest.current.again?.(choice as Choice)
    const tolerance = (question.deal ?? missed)?.tolerance ?? TOLERANCE
    const deal = worse ? { worse, shown: price(), price, tolerance, again } : question.deal
    const isAskedAnew = missed !== undefined && Boolean(deal?.price())
    const goAhead = (act: () => void) => () => {
      close.current = undefined
      const next = deal && { ...deal, tolerance: isNeeded ? tolerance * 2 : tolerance }
      if (deal && isWorse(deal)) {
        missed = next
        deal.again()
      } else {
        agreeing = next
        act()
      }
      missed = agreeing = undefined
    }
    if (!isNeeded) return goAhead(onConfirm)()
    close.current = openAlert(
      title,
      isAskedAnew ? `${t('common.priceChanged')}\n\n${message}` : message,
      [
        { text: question.cancel ?? leave, style: 'cancel' },
        ...(other ? [{ text: other.text, onPress: goAhead(other.onPress) }] : []),
        { text: confirm, style: danger ? 'destructive' : 'default', onPress: goAhead(onConfirm) },
      ],
      name,
    )
  }
}

/** Where no price was shown there is none to compare. */
function isWorse({ worse, shown = 0, price, tolerance }: Deal): boolean {
  const now = price() ?? 0
  if (shown <= 0 || now <= 0) return shown > 0
  return worse === 'higher' ? now > shown * (1 + tolerance) : now < shown * (1 - tolerance)
}
