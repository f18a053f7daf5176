import { createURL } from 'expo-linking'
import { openAuthSessionAsync } from 'expo-web-browser'
import type { ReturnPath } from './returnPaths'
import { openOutside } from './unlocked'

/** The link that brings a browser session back into the app. */
export const returnLink = (path: ReturnPath): string => createURL(path)

/** Shows a page in the system's browser until it reaches the return link. Undefined: the user came back before that. */
export async function openBrowserSession(page: string, back: string): Promise<string | undefined> {
  const result = await openOutside(() => openAuthSessionAsync(page, back))
  return result.type === 'success' ? result.url : undefined
}
