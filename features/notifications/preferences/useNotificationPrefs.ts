/*
 * Reads the notification preferences and saves one switch at a time. A change goes out as just its
 * own category and channel, and the full answer replaces the cached preferences.
 */
import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { apiGet, apiPostJson } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { registerForPush } from '#/core/session/push'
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

/**
 * The key begins with 'notifications', so the invalidation in `markAllRead` reaches the
 * preferences too.
 */
const prefsQuery = queryOptions({
  queryKey: ['notifications', 'preferences'],
  queryFn: async () => parsePrefs(await apiGet(PREFS_PATH)),
})

interface Change {
  category: PrefCategory
  channel: PrefChannel
  on: boolean
}

/** A switch turns at once, and back when the exchange refuses. Until it answers, all switches are disabled. */
export function useNotificationPrefs() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const prefs = useQuery(prefsQuery)
  const save = useAction({
    name: 'notification-preference',
    safeToRepeat: true,
    asToast: true,
    send: async ({ category, channel, on }: Change) =>
      parsePrefs(await apiPostJson(PREFS_PATH, prefChangeBody(category, channel, on))),
    // The answer must describe all switches: `parsePrefs` takes one that it leaves out as on.
    // Switching push on also registers the device for push messages.
    onSuccess(now, { channel, on }) {
      cache.setQueryData(prefsQuery.queryKey, now)
      if (channel === 'push' && on) void registerForPush(true)
    },
    refresh: () => cache.invalidateQueries(prefsQuery),
    // Reads the preferences anew to learn whether the change took hold: they are returned if the
    // switch stands as asked, otherwise false.
    async lookUp({ category, channel, on }) {
      const now = await readNow(prefsQuery)
      return now[category][channel] === on && now
    },
    failureText: t('account.notifications.prefs.saveFailed'),
    onFailure: () => t('account.notifications.prefs.saveFailed'),
  })
  // Without a pending change `asChosen` returns the flags untouched.
  const sending = save.busy ? save.sending() : undefined
  return {
    prefs,
    saving: save.busy,
    /** The switches with the change that is on its way. */
    asChosen: (flags: NotificationPrefs) =>
      sending ? withPref(flags, sending.category, sending.channel, sending.on) : flags,
    change: (category: PrefCategory, channel: PrefChannel, on: boolean) =>
      save.run({ category, channel, on }),
  }
}
