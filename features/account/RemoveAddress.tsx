/*
 * Shows a red chip that asks before it posts an entry's id to `path`, and then has the list under
 * `queryKey` read again. A press only opens the question; the request starts from its confirm
 * button. The caller supplies the texts and, if its page tells what was done, the `success` pair
 * that shows the sentence.
 */
import type { QueryKey } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { shortAddr } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { ActionChip } from './ActionChip'

interface RemoveAddressProps {
  entry: { id: unknown; address: string }
  path: string
  /** The list that holds the address. */
  queryKey: QueryKey
  texts: { button: string; title: string; question: string; failureText: string }
  /** For a page that says what was done, until the next press: the sentence, and what shows it. */
  success?: { text: string; show: (text: string) => void }
}

/** Takes an address off a list, after a question. */
export function RemoveAddress({ entry, path, queryKey, texts, success }: RemoveAddressProps) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const address = shortAddr(entry.address)
  // The name holds both path and id, so removals of two entries, or from two lists, go by
  // different names.
  const remove = useAction({
    name: `${path} ${readText(entry.id)}`,
    safeToRepeat: true,
    send: (id: unknown) => apiPost(path, { id }),
    refresh: (cache) => cache.invalidateQueries({ queryKey }),
    busyUntilRefreshed: true,
    failureText: texts.failureText,
    title: () => `${texts.title} ${address}`,
    successText: () => success?.text,
    moveOn: () => success?.show(success.text),
    failureTitle: () => t('common.error'),
  })
  const askFirst = () =>
    ask({
      title: texts.title,
      message: `${texts.question}\n\n${address}`,
      confirm: texts.button,
      danger: true,
      onConfirm: () => {
        // Takes away the sentence of an earlier success before the request starts, so that it
        // doesn't stand there if this one is refused. Cancelling the question leaves it alone.
        success?.show('')
        remove.run(entry.id)
      },
    })
  return (
    <ActionChip
      tone="red"
      text={texts.button}
      label={`${texts.button}: ${entry.address}`}
      disabled={remove.busy}
      onPress={askFirst}
    />
  )
}
