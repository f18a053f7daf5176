import { useQueryClient, type Query, type QueryKey } from '@tanstack/react-query'
import { useTranslation } from '#/core/texts/i18n'
import { usePulled } from '#/core/ui/usePulled'
import { notifyError } from './toast'

const isStale = ({ state }: Query) => state.status === 'error' && state.data !== undefined

/**
 * The `refreshControl` of a scrolling screen: asks again for everything it shows under these keys. What was read before
 * stays on show when that fails, so a failure has to be told: nobody could see it.
 */
export function usePullToRefresh(queryKeys: readonly QueryKey[]) {
  const readAgain = useReadAgain()
  return usePulled(() => readAgain(queryKeys))
}

/** The same for a button. */
export function useReadAgain(): (queryKeys: readonly QueryKey[]) => Promise<void> {
  const cache = useQueryClient()
  const { t } = useTranslation()
  return async (queryKeys) => {
    const shown = { type: 'active' } as const
    await Promise.all(queryKeys.map((queryKey) => cache.refetchQueries({ queryKey, ...shown })))
    const queries = queryKeys.flatMap((queryKey) => cache.getQueryCache().findAll({ queryKey, ...shown }))
    if (queries.some(isStale)) notifyError(t('common.loadError'))
  }
}
