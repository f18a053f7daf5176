// Everything imported here runs at the start, other modules only when something in them is first used (`metro.config.js`):
// a listener there could come too late.
import { AppState } from 'react-native'
import '#/core/actions/nextStart'
import '#/core/api/queryClient'
import '#/core/balances/moneyMoved'
import { followTimeZone } from '#/core/format/time'
import { startCrashReporter } from '#/core/platform/crashReporter'
import '#/core/platform/focus'
import { loadFonts } from '#/core/platform/fonts'
import { useAppLock } from '#/core/session/appLock'
import { usePrefs } from '#/core/session/prefs'
import '#/core/session/push'
import { useSession } from '#/core/session/session'
import { useWatchlist } from '#/core/session/watchlist'
import { ensureLocale, initI18n, setDirection, storedLocale } from '#/core/texts/i18n'

startCrashReporter()
// Hours and days that are written without `formatTime` are in the phone's new zone, too, when the user is back.
AppState.addEventListener('change', followTimeZone)
const locale = storedLocale()
initI18n(locale)
setDirection(locale)

let preparing: Promise<unknown> | undefined
let prepared = false

/**
 * Loads the stored settings and the fonts; done when they are there, or failed to come. Begun before the first render,
 * it often ends in time for that.
 */
export function prepare(): Promise<unknown> {
  const stores = [useSession, useAppLock, usePrefs, useWatchlist]
  return (preparing ??= Promise.allSettled([
    loadFonts(),
    ensureLocale(locale),
    ...stores.map((store) => store.getState().bootstrap()),
  ]).then(() => (prepared = true)))
}

export const isPrepared = (): boolean => prepared

/** For when Android closes the window while the code runs on: the next start reads the stored settings again. */
export function forgetPreparation(): void {
  preparing = undefined
  prepared = false
}
