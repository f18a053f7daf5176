import { addNetworkStateListener } from 'expo-network'

/** Tells of every change between reachable and not. Returns what ends it. */
export function onNetworkChange(tell: (online: boolean) => void): () => void {
  const subscription = addNetworkStateListener(({ isInternetReachable, isConnected }) =>
    tell(isInternetReachable ?? isConnected ?? true),
  )
  return () => subscription.remove()
}
