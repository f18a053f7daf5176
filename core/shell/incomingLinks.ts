import type { NativeIntent } from 'expo-router'

const SIGN_IN_RETURN = /^[a-z][\w+.-]*:\/{2,3}auth(?=[/?#]|$)/i

/**
 * Links into the app open a screen, but for the one that ends a provider's sign-in: the waiting browser session
 * reads it. When nobody waits it is old or somebody else's, and nothing happens.
 */
export const redirectSystemPath: NonNullable<NativeIntent['redirectSystemPath']> = ({ path, initial }) => {
  if (!SIGN_IN_RETURN.test(path)) return path
  return initial ? '/' : null
}
