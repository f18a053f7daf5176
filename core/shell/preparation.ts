// `nextStart`, `moneyMoved` and `push` run at once, while other modules wait until they are needed. Without `nextStart`, a
// log-out would leave on the phone whom the user has paid; without `moneyMoved`, a deposit that arrives wouldn't update the
// balances.
import '#/core/actions/nextStart'
import '#/core/balances/moneyMoved'
import { AppState } from 'react-native'
import { followTimeZone } from '#/core/format/time'
import { startCrashReporter } from '#/core/platform/crashReporter'
import { loadFonts } from '#/core/platform/fonts'
// Without `push`, Android would show no notification in an open app. After a start without network nothing else runs it.
import '#/core/session/push'
import { useAppLock } from '#/core/session/appLock'
import { usePrefs } from '#/core/session/prefs'
import { useSession } from '#/core/session/session'
import { useWatchlist } from '#/core/session/watchlist'
import { ensureLocale, initI18n, setDirection, storedLocale } from '#/core/texts/i18n'

startCrashReporter()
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
