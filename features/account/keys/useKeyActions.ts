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

/** What can be done to a key in its row. Each key goes on its own: whoever removes two of them means both. */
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
    // `send` looks first, so nobody has to be asked.
    safeToRepeat: true,
    async send(_nothing, press) {
      // The exchange turns round whatever it finds: a second "Disable" would switch the key on again.
      const needSameSession = holdSession()
      if (action === 'toggle' && (await (press.isRepeat ? beforeIt(isDone()) : ifReadable(isDone()))))
        return undefined
      needSameSession()
      return apiPost(`/uc/api-keys/${action}`, { id })
    },
    refresh: (cache) => cache.invalidateQueries(apiKeysQuery),
    busyUntilRefreshed: true,
    lookUp: isDone,
    failureText,
    title: () => ofSubject(title, label, t),
    // At once, should the next read fail.
    onSuccess: () =>
      cache.setQueryData(apiKeysQuery.queryKey, (keys) =>
        action === 'delete'
          ? keys?.filter((one) => one.id !== id)
          : keys?.map((one) => (one.id === id ? { ...one, enabled: !enabled } : one)),
      ),
    failureTitle: () => t('common.error'),
  })
}
