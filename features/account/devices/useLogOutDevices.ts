import { useQueryClient } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { asRecord, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useSession } from '#/core/session/session'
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
        return readNumber(answer.revoked)
      }
      const revoke = () => apiPost('/uc/account/sessions/revoke', { jti: which.jti })
      await (which.current === true ? endSessionWith(revoke, t) : revoke())
      return 1
    },
    told(count, which) {
      if (which === 'others') return t('account.devices.revokedOthers', { count })
      return which.current === true ? undefined : t('account.devices.revokedOne')
    },
    onDone(_count, which) {
      if (which === 'others') keep(({ current }) => current === true)
      else if (which.current !== true) keep(({ jti }) => jti !== which.jti)
      else {
        useSession.getState().expire()
        openTab('/')
      }
    },
    refresh: () => cache.invalidateQueries(sessionsQuery),
    closedUntilRead: true,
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
