import { asRecord } from '#/core/answers/readAnswer'

/** The categories that can be muted. Security alerts always come, so they are none of these. */
export const PREF_CATEGORIES = ['trading', 'account', 'system', 'promotions'] as const
export const PREF_CHANNELS = ['inApp', 'push', 'email'] as const
export type PrefCategory = (typeof PREF_CATEGORIES)[number]
export type PrefChannel = (typeof PREF_CHANNELS)[number]
export type NotificationPrefs = Record<PrefCategory, Record<PrefChannel, boolean>>

/** All switches, each as `read` says. */
const fill = (read: (category: PrefCategory, channel: PrefChannel) => boolean) =>
  Object.fromEntries(
    PREF_CATEGORIES.map((category) => [
      category,
      Object.fromEntries(PREF_CHANNELS.map((channel) => [channel, read(category, channel)])),
    ]),
  ) as NotificationPrefs

export const allOn = (): NotificationPrefs => fill(() => true)

/** Every switch is on unless the exchange says `false`. */
export function parsePrefs(answer: unknown): NotificationPrefs {
  const categories = asRecord(asRecord(answer).categories)
  return fill((category, channel) => asRecord(categories[category])[channel] !== false)
}

export const prefChangeBody = (category: PrefCategory, channel: PrefChannel, on: boolean) => ({
  categories: { [category]: { [channel]: on } },
})

export const withPref = (
  prefs: NotificationPrefs,
  category: PrefCategory,
  channel: PrefChannel,
  on: boolean,
): NotificationPrefs => ({ ...prefs, [category]: { ...prefs[category], [channel]: on } })
