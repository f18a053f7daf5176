import { useQueryClient } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { asRecord, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { openTab } from '#/core/ui/openTab'
import { sessionsQuery } from '#/features/account/accountQueries'
import { endSessionWith } from '#/features/account/endSession'
import type { DeviceSession } from './sessionRules'

/** Ends one session of the account, or all but this one. */
export function useLogOutDevices() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const keep = (stays: (session: DeviceSession) => boolean) =>
    cache.setQueryData(sessionsQuery.queryKey, (sessions) => sessions?.filter(stays))

  const logOut = useAction({
    name: 'log-out-devices',
    asToast: true,
    failed: t('account.devices.loadError'),
    send: async (which: DeviceSession | 'others') => {
      if (which === 'others') {
        const answer = asRecord(await apiPost('/uc/account/sessions/revoke-others'))
        keep(({ current }) => current === true)
        return readNumber(answer.revoked)
      }
      const { jti, current } = which
      const revoke = () => apiPost('/uc/account/sessions/revoke', { jti })
      if (current === true) {
        await endSessionWith(revoke)
        openTab('/')
      } else {
        await revoke()
        keep((session) => session.jti !== jti)
      }
      return 1
    },
    told: (count, which) =>
      which === 'others' ? t('account.devices.revokedOthers', { count }) : t('account.devices.revokedOne'),
    refresh: () => cache.invalidateQueries(sessionsQuery),
  })

  const ask = (title: string, question: string, which: DeviceSession | 'others') =>
    showAlert(t(title), t(question), [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('account.devices.revoke'), style: 'destructive', onPress: () => logOut.run(which) },
    ])
  const ending = logOut.busy ? logOut.sending() : undefined
  return {
    busy: logOut.busy,
    endingOthers: ending === 'others',
    isEnding: ({ jti }: DeviceSession) => typeof ending === 'object' && ending.jti === jti,
    revokeSession: (session: DeviceSession) =>
      ask('account.devices.revoke', 'account.devices.revokeConfirm', session),
    revokeOthers: () => ask('account.devices.logoutOthers', 'account.devices.logoutOthersConfirm', 'others'),
  }
}
