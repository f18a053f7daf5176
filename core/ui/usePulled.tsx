import { useState } from 'react'
import { RefreshControl } from 'react-native'
import { colors } from '#/core/theme/theme'

/** The `refreshControl` of a scrolling screen, with a function that reloads. The spinner shows only after a pull, not during polls. */
export function usePulled(read: () => Promise<unknown>) {
  const [refreshing, setRefreshing] = useState(false)
  const refresh = async () => {
    setRefreshing(true)
    // Each query shows its own failure in place of its data.
    await read().catch(() => {})
    setRefreshing(false)
  }
  return refreshControl(refreshing, refresh)
}

/** The same for a list that tracks its own refreshing state. */
export const refreshControl = (refreshing: boolean, refresh: () => Promise<unknown>) => (
  <RefreshControl
    refreshing={refreshing}
    onRefresh={() => void refresh()}
    colors={[colors.brand]}
    tintColor={colors.brand}
    progressBackgroundColor={colors.card}
  />
)
