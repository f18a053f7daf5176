import { useContext } from 'react'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

const none = { top: 0, right: 0, bottom: 0, left: 0 }
/** The highest navigation bar. Some phones with Android 10 count the open keyboard as one, too. */
const HIGHEST_BAR = 64

/** Room for system bars and cut-outs; 0 without a provider, as in a test of one component. */
export function useInsets() {
  const insets = useContext(SafeAreaInsetsContext) ?? none
  return { ...insets, bottom: Math.min(insets.bottom, HIGHEST_BAR) }
}
