import { useContext } from 'react'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

const none = { top: 0, right: 0, bottom: 0, left: 0 }

/** Room for system bars and cut-outs; 0 without a provider, as in a test of one component. */
export function useInsets() {
  return useContext(SafeAreaInsetsContext) ?? none
}
