import { createURL } from 'expo-linking'
import { openAuthSessionAsync } from 'expo-web-browser'
import { browserPage, type ReturnPath } from './returnPaths'
import { openOutside } from './unlocked'

/** The link that brings a browser session back into the app. */
export const returnLink = (path: ReturnPath): string => createURL(path)

/** Shows a page in the system's browser until it reaches the return link. Undefined: the user came back before that. */
export async function openBrowserSession(page: string, back: string): Promise<string | undefined> {
  // A browser window for each page, which stays while the user fetches a code elsewhere. By default they share one, and
  // once Android has ended the app behind it, an old page would come back in place of the new one.
  const ownWindow = { useProxyActivity: false, showInRecents: true }
  const result = await openOutside(() => {
    browserPage.isAwaited = true
    return openAuthSessionAsync(page, back, ownWindow).finally(() => (browserPage.isAwaited = false))
  })
  return result.type === 'success' ? result.url : undefined
}
