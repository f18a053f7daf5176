import { useQueryClient, type QueryKey } from '@tanstack/react-query'
import { useState } from 'react'
import { RefreshControl } from 'react-native'
import { colors } from '#/core/theme/theme'

/** The `refreshControl` of a scrolling screen: asks again for everything it shows under these keys. */
export function usePullToRefresh(queryKeys: readonly QueryKey[]) {
  const cache = useQueryClient()
  return usePulled(() =>
    Promise.all(queryKeys.map((queryKey) => cache.refetchQueries({ queryKey, type: 'active' }))),
  )
}

/** The same for what reads itself again. It turns for somebody who pulled, and not with every poll. */
export function usePulled(read: () => Promise<unknown>) {
  const [refreshing, setRefreshing] = useState(false)
  const refresh = async () => {
    setRefreshing(true)
    // Failures show where the data would: each query tells its own.
    await read().catch(() => {})
    setRefreshing(false)
  }
  return refreshControl(refreshing, refresh)
}

/** The same for a list that knows by itself when it is being read again. */
export const refreshControl = (refreshing: boolean, refresh: () => Promise<unknown>) => (
  <RefreshControl
    refreshing={refreshing}
    onRefresh={() => void refresh()}
    colors={[colors.brand]}
    tintColor={colors.brand}
    progressBackgroundColor={colors.card}
  />
)
