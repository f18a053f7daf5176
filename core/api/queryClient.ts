import {
  focusManager,
  onlineManager,
  QueryClient,
  type FetchQueryOptions,
  type Query,
  type QueryKey,
} from '@tanstack/react-query'
import { AppState } from 'react-native'
import { onNetworkChange } from '#/core/platform/network'
import { isTemporary } from './failure'

onlineManager.setEventListener(onNetworkChange)
// Server data rests while the app is away, and is asked for again on return. Not in a component: Android may close
// the window and keep the code, and then says "active" before anything is rendered.
AppState.addEventListener('change', (state) => focusManager.setFocused(state === 'active'))

const PACE_MS = 30_000

/** For a query that is read once: read again only after a temporary failure. Any other would be the same again. */
export const untilAnswered = ({ state }: { state: { error: Error | null } }) =>
  isTemporary(state.error) && PACE_MS

/**
 * How often a query without a pace of its own is read again while a screen shows it. What somebody holds changes
 * without them, too: a deposit arrives, a loan is liquidated, an order is closed.
 */
export const paceOf = (query: Pick<Query, 'meta' | 'state'>) =>
  query.meta?.money === undefined ? untilAnswered(query) : PACE_MS

/** The one cache of server data that all screens share. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      // A screen opened again after this time reads again; what is mounted at the same moment shares one answer.
      staleTime: 5_000,
      // Long enough to go back to a list and see it at once.
      gcTime: 5 * 60_000,
      // The HTTP client itself tries GET requests again.
      retry: false,
      // Coming back to the app, or online, refreshes what is on screen and no longer fresh.
      refetchOnWindowFocus: true,
      refetchOnReconnect: true,
      refetchInterval: paceOf,
      // Offline a request fails and the screen says so, instead of loading for ever.
      networkMode: 'always',
    },
  },
})

/** Any query's options. */
export type Readable<Data, Key extends QueryKey> = FetchQueryOptions<Data, Error, Data, Key>

/** Asks the exchange now, also below another screen, and fails when that does. */
export function readNow<Data, Key extends QueryKey>(query: Readable<Data, Key>): Promise<Data> {
  const same = { queryKey: query.queryKey, exact: true }
  // A read that is on its way may bring an answer from before what the caller has just done.
  void queryClient.cancelQueries(same, { revert: false, silent: true })
  void queryClient.invalidateQueries(same)
  return queryClient.fetchQuery(query)
}

/** After the account is left: mounted screens lose its data at once, and nothing of it is kept. */
export function forgetServerData(): void {
  const queries = queryClient.getQueryCache().getAll()
  queryClient.clear()
  // Only now: listeners fetch again, and must not find the old entry.
  for (const query of queries) query.reset()
  // Components still waiting for a first answer have seen no change, and would wait for ever. In a timeout, since what
  // belongs to the account has left the screen by then.
  setTimeout(() => {
    for (const observer of queries.flatMap((query) => query.observers)) observer.setOptions(observer.options)
  })
}

/** After the account has changed: everything on screen shows that it loads, and loads again. */
export const reloadServerData = (): Promise<void> => queryClient.resetQueries()
