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
  texts: { button: string; title: string; question: string; failureText: string; done?: string }
  onRemoved?: () => void
}

/** Takes an address off a list, after a question. */
export function RemoveAddress({ entry, path, queryKey, texts, onRemoved }: RemoveAddressProps) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const address = shortAddr(entry.address)
  const remove = useAction({
    name: `${path} ${readText(entry.id)}`,
    safeToRepeat: true,
    send: (id: unknown) => apiPost(path, { id }),
    refresh: (cache) => cache.invalidateQueries({ queryKey }),
    busyUntilRefreshed: true,
    failureText: texts.failureText,
    title: () => `${texts.title} ${address}`,
    successText: () => texts.done,
    moveOn: onRemoved,
    failureTitle: () => t('common.error'),
  })
  const askFirst = () =>
    ask({
      title: texts.title,
      message: `${texts.question}\n\n${address}`,
      confirm: texts.button,
      danger: true,
      onConfirm: () => remove.run(entry.id),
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
