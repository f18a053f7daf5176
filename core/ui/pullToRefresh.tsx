import type { QueryKey } from '@tanstack/react-query'
import { useState } from 'react'
import { RefreshControl } from 'react-native'
import { asRecord } from '#/core/answers/readAnswer'
import { queryClient } from '#/core/api/queryClient'
import i18n from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { notifyError } from './toast'

/** The queries on screen, or what reads them: the `refetch` of one, or of several at once. */
type Shown = readonly { queryKey: QueryKey }[] | ((options: { throwOnError: true }) => unknown)

/** Ends when all of them have been read or have failed. */
export async function refetchAll(shown: readonly { queryKey: QueryKey }[]): Promise<{ isError: boolean }> {
  const filters = shown.map(({ queryKey }) => ({ queryKey, type: 'active' }) as const)
  await Promise.all(filters.map((filter) => queryClient.refetchQueries(filter)))
  const queries = filters.flatMap((filter) => queryClient.getQueryCache().findAll(filter))
  return { isError: queries.some((query) => query.state.status === 'error' && !query.isDisabled()) }
}

/** Refetches, and tells a failure in a toast: the old data stays on screen, so nobody could see it. */
export async function readAgain(shown: Shown): Promise<void> {
  try {
    const results = await (typeof shown === 'function' ? shown({ throwOnError: true }) : refetchAll(shown))
    if ([results].flat().some((result) => asRecord(result).isError)) throw new Error('Not all could be read')
  } catch {
    notifyError(i18n.t('common.loadError'))
  }
}

/** The `refreshControl` of a scrolling screen. It spins after a pull, and while `reading`, not during other polls. */
export function usePullToRefresh(shown: Shown, { reading = false, color = colors.brand } = {}) {
  const [refreshing, setRefreshing] = useState(false)
  const refresh = async () => {
    setRefreshing(true)
    await readAgain(shown)
    setRefreshing(false)
  }
  return (
    <RefreshControl
      refreshing={refreshing || reading}
      onRefresh={() => void refresh()}
      colors={[color]}
      tintColor={color}
      progressBackgroundColor={colors.card}
    />
  )
}
