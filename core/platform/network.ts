import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network'

/** Tells whether the internet can be reached, now and after every change. Returns what ends the subscription. */
export function onNetworkChange(tell: (online: boolean) => void): () => void {
  const report = ({ isInternetReachable, isConnected }: NetworkState) =>
    tell(isInternetReachable ?? isConnected ?? true)
  const subscription = addNetworkStateListener(report)
  // When the app starts without a network, Android sends no event.
  void getNetworkStateAsync().then(report)
  return () => subscription.remove()
}
