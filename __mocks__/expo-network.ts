import type { NetworkState } from 'expo-network'

/** Tests are online, and as on Android no event comes while nothing changes. */
export const getNetworkStateAsync = jest.fn(async (): Promise<NetworkState> => ({
  isInternetReachable: true,
}))
export const addNetworkStateListener = jest.fn((_tell: (state: NetworkState) => void) => ({
  remove: () => {},
}))
