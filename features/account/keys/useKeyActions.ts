import { useQueryClient } from '@tanstack/react-query'
import { ifReadable } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost, holdSession } from '#/core/api/client'
import { beforeIt } from '#/core/api/failure'
import { readNow } from '#/core/api/queryClient'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { apiKeysQuery, type ApiKeyRecord } from './apiKeyQueries'

/** The actions in a key's row. Each key has its own, so that two can be deleted one right after the other. */
export function useKeyActions({ id, label, enabled }: ApiKeyRecord) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const cache = useQueryClient()
  const readKey = async () => (await readNow(apiKeysQuery)).find((one) => one.id === id)
  const isToggled = async () => (await readKey())?.enabled === !enabled
  // Changes the list at once, since the next read may fail.
  const change = (changed: (keys: ApiKeyRecord[]) => ApiKeyRecord[]) =>
    cache.setQueryData(apiKeysQuery.queryKey, (keys) => keys && changed(keys))
  const both = {
    // `toggle` looks before it sends, and a second deletion does no harm.
    safeToRepeat: true,
    refresh: () => cache.invalidateQueries(apiKeysQuery),
    busyUntilRefreshed: true,
    failureTitle: () => t('common.error'),
  } as const

  const toggle = useAction<void, unknown>({
    ...both,
    name: `toggle-api-key ${id}`,
    title: () => ofSubject(t(enabled ? 'account.apiKeys.disable' : 'nav.activation.ctaEnable'), label, t),
    async send(_nothing, press) {
      const needSameSession = holdSession()
      // The request inverts whatever state it finds: a second "Disable" would switch the key on again.
      if (await (press.isRepeat ? beforeIt(isToggled()) : ifReadable(isToggled()))) return undefined
      needSameSession()
      return apiPost('/uc/api-keys/toggle', { id })
    },
    lookUp: isToggled,
    failureText: t('account.apiKeys.failedUpdate'),
    onSuccess: () =>
      change((keys) => keys.map((one) => (one.id === id ? { ...one, enabled: !enabled } : one))),
  })
  const remove = useAction<void, unknown>({
    ...both,
    name: `delete-api-key ${id}`,
    title: () => ofSubject(t('account.apiKeys.deleteTitle'), label, t),
    send: () => apiPost('/uc/api-keys/delete', { id }),
    lookUp: async () => !(await readKey()),
    failureText: t('account.apiKeys.failedDelete'),
    onSuccess: () => change((keys) => keys.filter((one) => one.id !== id)),
  })

  return {
    toggling: toggle.busy,
    toggle: () => toggle.run(),
    deleting: remove.busy,
    confirmDelete: () =>
      ask({
        title: t('account.apiKeys.deleteTitle'),
        message: t('account.apiKeys.deleteMessage', { label }),
        confirm: t('common.delete'),
        danger: true,
        onConfirm: () => remove.run(),
      }),
  }
}
