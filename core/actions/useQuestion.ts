import { useContext, useEffect, useId, useRef } from 'react'
import { openAlert } from '#/core/overlays/alert'
import { ScreenInFront, useIsOpen } from '#/core/overlays/Overlay'
import { useTranslation } from '#/core/texts/i18n'

export interface Question {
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
}

/**
 * Asks before something is done. What is confirmed is what was asked: the question goes with its subject (`about`: a
 * position, an order, a pair), and as soon as another screen covers the one it was asked on.
 *
 *   const ask = useQuestion({ about: order.id })
 *   ask({ title, message, confirm: t('trading.orders.cancel'), danger: true, onConfirm: () => cancel.run(order.id) })
 */
export function useQuestion({ about }: { about?: string } = {}): (question: Question) => void {
  const { t } = useTranslation()
  const name = useId()
  const close = useRef<() => void>(undefined)

  const isOpen = useIsOpen()
  const inFront = useContext(ScreenInFront)
  useEffect(() => () => close.current?.(), [about, isOpen, inFront])

  return function ask({ title, message, confirm = t('common.confirm'), danger = false, ...question }) {
    const leave = t(confirm.startsWith(t('common.cancel')) ? 'common.back' : 'common.cancel')
    close.current = openAlert(
      title,
      message,
      [
        { text: question.cancel ?? leave, style: 'cancel' },
        ...(question.other ? [question.other] : []),
        { text: confirm, style: danger ? 'destructive' : 'default', onPress: question.onConfirm },
      ],
      name,
    )
  }
}
