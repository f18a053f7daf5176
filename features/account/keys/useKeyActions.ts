import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { apiKeysQuery, type ApiKeyRecord } from './apiKeyQueries'

/** What can be done to a key in its row. Each key goes on its own: whoever removes two of them means both. */
export function useKeyActions({ id, label }: ApiKeyRecord) {
  const { t } = useTranslation()
  const toggle = useRowAction(
    id,
    'toggle',
    t('account.apiKeys.managementTitle'),
    t('account.apiKeys.failedUpdate'),
  )
  const remove = useRowAction(
    id,
    'delete',
    t('account.apiKeys.deleteTitle'),
    t('account.apiKeys.failedDelete'),
  )
  return {
    toggling: toggle.busy,
    toggle: () => toggle.run(),
    deleting: remove.busy,
    confirmDelete: () =>
      showAlert(t('account.apiKeys.deleteTitle'), t('account.apiKeys.deleteMessage', { label }), [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.delete'), style: 'destructive', onPress: () => remove.run() },
      ]),
  }
}

function useRowAction(id: string, action: 'toggle' | 'delete', title: string, failed: string) {
  const { t } = useTranslation()
  return useAction<void, unknown>({
    name: `${action}-api-key ${id}`,
    send: () => apiPost(`/uc/api-keys/${action}`, { id }),
    refresh: (cache) => cache.invalidateQueries(apiKeysQuery),
    closedUntilRead: true,
    failed,
    onFailed: alertFailure(title, failed, t),
  })
}
