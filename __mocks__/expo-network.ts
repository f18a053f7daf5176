/** Tests stay online. */
export const addNetworkStateListener = () => ({ remove: () => {} })
