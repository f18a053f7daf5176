import type { ReturnPath } from './returnPaths'

/** The link that brings a browser session back into the app. */
export const returnLink = (path: ReturnPath): string => `${window.location.origin}/${path}`

/** Shows a page in a window of its own until it reaches the return link. Undefined: closed before that. */
export async function openBrowserSession(page: string, back: string): Promise<string | undefined> {
  // From a timer, as in `openLink`.
  await new Promise((wake) => setTimeout(wake))
  const popup = window.open(page, '_blank', 'width=480,height=720')
  if (!popup) throw new Error('The browser did not open a window for the sign-in page.')
  for (;;) {
    if (popup.closed) return undefined
    const address = addressOf(popup)
    if (address?.startsWith(back)) {
      popup.close()
      return address
    }
    await new Promise((wake) => setTimeout(wake, 100))
  }
}

/** Unreadable while the window shows another site. */
function addressOf(popup: Window): string | undefined {
  try {
    return popup.location.href
  } catch {
    return undefined
  }
}
