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
export function useKeyActions(key: ApiKeyRecord) {
  const { label } = key
  const { t } = useTranslation()
  const ask = useQuestion()
  const toggle = useRowAction(
    key,
    'toggle',
    t(key.enabled ? 'account.apiKeys.disable' : 'nav.activation.ctaEnable'),
    t('account.apiKeys.failedUpdate'),
  )
  const remove = useRowAction(
    key,
    'delete',
    t('account.apiKeys.deleteTitle'),
    t('account.apiKeys.failedDelete'),
  )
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

function useRowAction(
  { id, label, enabled }: ApiKeyRecord,
  action: 'toggle' | 'delete',
  title: string,
  failureText: string,
) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  async function isDone() {
    const now = (await readNow(apiKeysQuery)).find((one) => one.id === id)
    return action === 'delete' ? !now : now?.enabled === !enabled
  }
  return useAction<void, unknown>({
    name: `${action}-api-key ${id}`,
    // `send` looks before a toggle, and a second deletion does no harm.
    safeToRepeat: true,
    async send(_nothing, press) {
      const needSameSession = holdSession()
      // A toggle inverts whatever state it finds: a second "Disable" would switch the key on again.
      if (action === 'toggle' && (await (press.isRepeat ? beforeIt(isDone()) : ifReadable(isDone()))))
        return undefined
      needSameSession()
      return apiPost(`/uc/api-keys/${action}`, { id })
    },
    refresh: () => cache.invalidateQueries(apiKeysQuery),
    busyUntilRefreshed: true,
    lookUp: isDone,
    failureText,
    title: () => ofSubject(title, label, t),
    // Changes the list at once, since the next read may fail.
    onSuccess: () =>
      cache.setQueryData(apiKeysQuery.queryKey, (keys) =>
        action === 'delete'
          ? keys?.filter((one) => one.id !== id)
          : keys?.map((one) => (one.id === id ? { ...one, enabled: !enabled } : one)),
      ),
    failureTitle: () => t('common.error'),
  })
}
