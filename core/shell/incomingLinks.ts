import type { NativeIntent } from 'expo-router'
import { RETURN_PATHS } from '#/core/platform/returnPaths'

const BROWSER_RETURN = new RegExp(`^[a-z][\\w+.-]*:/{2,3}(${RETURN_PATHS.join('|')})(?=[/?#]|$)`, 'i')

/**
 * Links into the app open a screen, but for those that end a page in the system's browser: the code that showed it reads
 * them. When none waits, the link is old or forged, and nothing happens.
 */
export const redirectSystemPath: NonNullable<NativeIntent['redirectSystemPath']> = ({ path, initial }) => {
  if (!BROWSER_RETURN.test(path)) return path
  return initial ? '/' : null
}
