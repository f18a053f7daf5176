import { clearInitialURL, getLinkingURL, unwrapDevLaunchURL } from 'expo-linking'
import type { NativeIntent } from 'expo-router'
import { isTicker } from '#/core/format/text'
import { browserPage, RETURN_PATHS } from '#/core/platform/returnPaths'
import { readProof } from '#/core/session/signInProof'

const BROWSER_RETURN = new RegExp(`^[a-z][\\w+.-]*:/{2,3}(${RETURN_PATHS.join('|')})(?=[/?#]|$)`, 'i')

/**
 * Tells the screen that a link has opened it, and when. Titles and sentences of the link's sender are left out. The
 * router decodes the rest several times: an encoded "#" would cut off the mark, an encoded "&" begin another parameter.
 */
function marked(link: string): string {
  const [page, query] = link.split(/[?#]/)
  const kept = [...new URLSearchParams(query)].filter((pair) => pair[0] !== 'title' && pair.every(isTicker))
  const params = Object.fromEntries([...kept, ['linkedAt', `${Date.now()}`]])
  return `${page}?${new URLSearchParams(params).toString()}`
}

/**
 * Links into the app open a screen, but for those that end a page in the system's browser: the code that showed it
 * reads them. When none waits, the log-in page finishes a sign-in that this phone has begun; any other such link is old or
 * forged, and nothing happens. Nothing comes of a link inside a link either: the router would unwrap it after this, and
 * open it without the mark.
 */
export const redirectSystemPath: NonNullable<NativeIntent['redirectSystemPath']> = ({ path, initial }) => {
  // At a start `path` is what first opened the window. That is no link when one wakes the app after Android has ended it,
  // and an old one when the app restarts for another palette.
  const link = initial ? getLinkingURL() : path
  clearInitialURL()
  const nothing = initial ? '/' : null
  if (!link || unwrapDevLaunchURL(link) !== link) return nothing
  const returnPath = BROWSER_RETURN.exec(link)?.[1]
  if (!returnPath) return marked(link)
  const isLate = returnPath === 'auth' && (initial || !browserPage.isAwaited)
  return isLate && readProof() ? `/login?returned=${encodeURIComponent(link)}` : nothing
}
