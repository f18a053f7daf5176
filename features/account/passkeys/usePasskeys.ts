/*
 * Reads whether passkeys are offered, lists the account's passkeys and wraps adding and removing
 * them as two actions. The list is fetched once the offer query has answered true, and both
 * actions invalidate it through their refresh step. The two share one message slot, so each clears
 * the other's leftovers at the point where they would mislead.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { mayHaveBeenDone } from '#/core/api/failure'
import { readNow } from '#/core/api/queryClient'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { isUnread } from '#/core/ui/QueryView'
import {
  deletePasskey,
  isPasskeyCancellation,
  listPasskeys,
  passkeyErrorMessage,
  passkeysEnabledQuery,
  registerPasskey,
} from '#/features/sign-in/passkeys'

export const passkeysQuery = queryOptions({ queryKey: ['account', 'passkeys-list'], queryFn: listPasskeys })

/** The passkeys of this account: creates one on this phone, and removes any. */
export function usePasskeys() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const offer = useQuery(passkeysEnabledQuery)
  // While the offer is unread this is false, and the list query below starts for nothing but an
  // exact true.
  const enabled = isUnread(offer) ? false : offer.data
  const list = useQuery({ ...passkeysQuery, enabled: enabled === true })
  const [name, setName] = useState('')

  const add = useAction({
    name: 'add-passkey',
    // `named` can be undefined, and the empty text then stands in for the name.
    title: (named) => ofSubject(t('account.passkeys.addCta'), named ?? '', t),
    send: registerPasskey,
    refresh: (cache) => cache.invalidateQueries(passkeysQuery),
    failureText: t('account.passkeys.addFailed'),
    onSuccess() {
      setName('')
      // `remove` is declared further down, which works because this callback runs after the hook
      // body has finished. Without the clear, an old removal problem would show through `problem`
      // after a successful add.
      remove.clear()
    },
    onFailure(failure): string | undefined {
      // The user only closed the prompt: an earlier message stays.
      if (isPasskeyCancellation(failure)) return problem
      // The passkey may exist although the answer was lost, so no text claims that adding failed.
      if (mayHaveBeenDone(failure)) return undefined
      return passkeyErrorMessage(failure, t, t('account.passkeys.addFailed'))
    },
  })
  const remove = useAction({
    name: 'remove-passkey',
    safeToRepeat: true,
    title: () => t('account.passkeys.removeTitle'),
    send: deletePasskey,
    // Reads the list anew and answers true when no entry carries the removed id. With 'a' and 'c'
    // left after removing 'b' it is true, with 'b' still there false. An empty list gives true as
    // well, so removing the last passkey counts as done.
    lookUp: async (removed) => (await readNow(passkeysQuery)).every(({ id }) => id !== removed),
    refresh: (cache) => cache.invalidateQueries(passkeysQuery),
    busyUntilRefreshed: true,
    failureText: t('account.passkeys.removeFailed'),
    onFailure: (failure) => (mayHaveBeenDone(failure) ? undefined : t('account.passkeys.removeFailed')),
  })
  // A problem from adding hides one from removing. The written type is needed: `add` returns
  // `problem` in its failure handler while `problem` is read from `add`, a circle TypeScript
  // cannot infer.
  const problem: string = add.problem || remove.problem

  return {
    enabled,
    list,
    name,
    setName,
    problem,
    adding: add.busy,
    add: () => add.run(name.trim()),
    removing: remove.busy,
    confirmRemoval: (id: string, label: string) =>
      ask({
        title: t('account.passkeys.removeTitle'),
        message: `${t('account.passkeys.removeBody')}\n\n${label}`,
        confirm: t('account.profile.remove'),
        danger: true,
        onConfirm() {
          // Since the add problem wins in `problem`, it has to go first, or a failed removal would
          // stay hidden behind it.
          add.clear()
          remove.run(id)
        },
      }),
  }
}
