import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { apiKeysQuery, type ApiKeyRecord } from './apiKeyQueries'

/** What can be done to a key in its row. */
export function useKeyActions() {
  const { t } = useTranslation()
  const toggle = useRowAction(
    'toggle',
    t('account.apiKeys.managementTitle'),
    t('account.apiKeys.failedUpdate'),
  )
  const remove = useRowAction('delete', t('account.apiKeys.deleteTitle'), t('account.apiKeys.failedDelete'))
  return {
    toggling: toggle.busy,
    toggle: ({ id }: ApiKeyRecord) => toggle.run(id),
    confirmDelete: ({ id, label }: ApiKeyRecord) =>
      showAlert(t('account.apiKeys.deleteTitle'), t('account.apiKeys.deleteMessage', { label }), [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.delete'), style: 'destructive', onPress: () => remove.run(id) },
      ]),
  }
}

function useRowAction(action: 'toggle' | 'delete', title: string, failed: string) {
  const { t } = useTranslation()
  return useAction({
    name: `${action}-api-key`,
    send: (id: string) => apiPost(`/uc/api-keys/${action}`, { id }),
    refresh: (cache) => cache.invalidateQueries(apiKeysQuery),
    failed,
    onFailed: alertFailure(title, failed, t),
  })
}
