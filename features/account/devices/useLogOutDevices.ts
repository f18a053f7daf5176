/*
 * Revokes one session of the account, or all the others, after the user has confirmed it. Both
 * paths share one action whose argument is a session or the word 'others'; that argument picks the
 * endpoint, the texts and what happens afterwards. On success the cached list is filtered, and the
 * refresh invalidates it. Revoking the current session goes through endSessionWith instead and
 * ends with the session expired in the app and a move to '/'.
 */
import { useQueryClient } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { useSession } from '#/core/session/session'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { sessionsQuery } from '#/features/account/accountQueries'
import { endSessionWith } from '#/features/account/endSession'
import { sessionName, type DeviceSession } from './sessionRules'

/** Ends one session of the account, or all but this phone's. */
export function useLogOutDevices() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const cache = useQueryClient()
  // Changes the cached list without a request. If nothing is cached yet, the updater returns
  // undefined and the cache stays as it was.
  const keep = (stays: (session: DeviceSession) => boolean) =>
    cache.setQueryData(sessionsQuery.queryKey, (sessions) => sessions?.filter(stays))

  const deedOf = (which: DeviceSession | 'others') =>
    which === 'others'
      ? t('account.devices.logoutOthers')
      : ofSubject(t('account.devices.revoke'), `${sessionName(which)} ${which.ip ?? ''}`, t)
  const logOut = useAction({
    name: 'log-out-devices',
    safeToRepeat: true,
    title: deedOf,
    successTextStandsAlone: true,
    asToast: true,
    failureText: t('account.devices.loadError'),
    send: async (which: DeviceSession | 'others') => {
      if (which === 'others') {
        const answer = asRecord(await apiPost('/uc/account/sessions/revoke-others'))
        return readNumber(answer.revoked)
      }
      const revoke = () => apiPost('/uc/account/sessions/revoke', { jti: which.jti })
      // Push can't be unregistered once the session is gone, so the current session needs the
      // detour; endSessionWith also registers again if the call fails.
      await (which.current === true ? endSessionWith(revoke, t) : revoke())
      return 1
    },
    successText(count, which) {
      if (which === 'others') return t('account.devices.revokedOthers', { count })
      return which.current === true ? undefined : t('account.devices.revokedOne')
    },
    onSuccess(_count, which) {
      // A session without the current flag is dropped here, since the flag must be exactly true.
      if (which === 'others') keep(({ current }) => current === true)
      else if (which.current !== true) keep(({ jti }) => jti !== which.jti)
      else {
        // The list isn't filtered in this case, because the user leaves the screen signed out.
        useSession.getState().expire()
        router.push('/')
      }
    },
    refresh: () => cache.invalidateQueries(sessionsQuery),
    busyUntilRefreshed: true,
  })

  const askFirst = (question: TextKey, which: DeviceSession | 'others') =>
    ask({
      title: deedOf(which),
      message: t(question),
      confirm: t('account.devices.revoke'),
      danger: true,
      onConfirm: () => logOut.run(which),
    })
  const ending = logOut.busy ? logOut.sending() : undefined
  return {
    busy: logOut.busy,
    endingOthers: ending === 'others',
    // Compares by jti, so a row still matches after the list was read again and holds new objects.
    isEnding: ({ jti }: DeviceSession) => typeof ending === 'object' && ending.jti === jti,
    revokeSession: (session: DeviceSession) => askFirst('account.devices.revokeConfirm', session),
    revokeOthers: () => askFirst('account.devices.logoutOthersConfirm', 'others'),
  }
}
