import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'

/**
 * Tells whether the internet can be reached, now and after every change. Wi-Fi that takes over from mobile data is told
 * as a short interruption, since what was open on the old line has to begin anew. Returns what ends the subscription.
 */
export function onNetworkChange(tell: (online: boolean) => void): () => void {
  let kind: NetworkState['type']
  const report = ({ type, isInternetReachable, isConnected }: NetworkState) => {
    if (kind && kind !== type) tell(false)
    kind = type
    tell(isInternetReachable ?? isConnected ?? true)
  }
  const subscription = addNetworkStateListener(report)
  // When the app starts without a network, Android sends no event.
  void getNetworkStateAsync().then(report)
  return () => subscription.remove()
}
