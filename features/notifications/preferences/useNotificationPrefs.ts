import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { apiGet, apiPostJson } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { getToken } from '#/core/api/token'
import { useTranslation } from '#/core/texts/i18n'
import {
  parsePrefs,
  prefChangeBody,
  withPref,
  type NotificationPrefs,
  type PrefCategory,
  type PrefChannel,
} from './preferenceRules'

export const PREFS_PATH = '/uc/notifications/preferences'

const prefsQuery = queryOptions({
  queryKey: ['notifications', 'preferences'],
  queryFn: async () => parsePrefs(await apiGet(PREFS_PATH)),
})

interface Change {
  category: PrefCategory
  channel: PrefChannel
  on: boolean
}

/** The switches turn at once, one at a time, and back when the exchange refuses. */
export function useNotificationPrefs() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const prefs = useQuery(prefsQuery)
  const save = useAction({
    name: 'notification-preference',
    safeToRepeat: true,
    asToast: true,
    send: async ({ category, channel, on }: Change): Promise<unknown> => {
      // An older answer on its way would turn the switch back.
      await cache.cancelQueries(prefsQuery)
      const before = cache.getQueryData(prefsQuery.queryKey)
      if (!before) return undefined
      const session = getToken()
      const show = (now: NotificationPrefs) => {
        if (getToken() === session) cache.setQueryData(prefsQuery.queryKey, now)
      }
      show(withPref(before, category, channel, on))
      try {
        const answer = await apiPostJson(PREFS_PATH, prefChangeBody(category, channel, on))
        return show(parsePrefs(answer))
      } catch (failure) {
        show(before)
        throw failure
      }
    },
    refresh: () => cache.invalidateQueries(prefsQuery),
    lookUp: async ({ category, channel, on }) => (await readNow(prefsQuery))[category][channel] === on,
    failureText: t('account.notifications.prefs.saveFailed'),
    onFailure: () => t('account.notifications.prefs.saveFailed'),
  })
  return {
    prefs,
    saving: save.busy,
    change: (category: PrefCategory, channel: PrefChannel, on: boolean) =>
      save.run({ category, channel, on }),
  }
}
