import type { ReactNode } from 'react'
import { closedReason, readFailure } from '#/core/api/failure'
import { Empty, LoadFailed, Loading } from './states'

/** The parts of a `useQuery` result that are needed here. */
export interface Reading<Data> {
  data: Data | undefined
  isError: boolean
  error?: unknown
  /** How often it failed so far. */
  errorUpdateCount?: number
  isFetching: boolean
  refetch: () => unknown
}

/** The same query with other data. A proxy, since a copy would read every field, and each poll render the caller. */
export const withData = <Data,>(query: Omit<Reading<unknown>, 'data'>, data: Data | undefined) =>
  new Proxy(query as Reading<Data>, {
    get: (same, field: keyof Reading<Data>) => (field === 'data' ? data : same[field]),
  })

/** No answer yet and at least one failure. Stays true during a retry, so that the Retry button doesn't flicker. */
export const isUnread = ({ data, isError, errorUpdateCount = 0 }: Reading<unknown>): boolean =>
  data === undefined && (isError || errorUpdateCount > 0)

/** True during the first read. `isLoading` is true also while a first read that failed is tried again. */
export const isFirstRead = (query: { isLoading: boolean; errorUpdateCount: number }): boolean =>
  query.isLoading && query.errorUpdateCount === 0

export interface FailureTexts {
  /** Says what could not be read. */
  failedText?: string | undefined
  /** Gives way to the exchange's own reason, such as "Trader not found". */
  reasonOr?: string
}
export const failureText = ({ failedText, reasonOr }: FailureTexts, error: unknown) =>
  reasonOr === undefined ? (closedReason(error) ?? failedText) : readFailure(error, reasonOr)

interface QueryViewProps<Data> extends FailureTexts {
  query: Reading<Data>
  /** Stands in for the data while it loads for the first time; a spinner when left out. */
  loading?: ReactNode
  /** A sentence, or a whole picture, for when there is nothing. */
  empty?: string | ReactNode
  isEmpty?: (data: Data) => boolean
  /** On a screen that has nothing else. */
  alone?: boolean
  /** Left out in place of a list's rows: then only loading, failed and empty are shown. */
  children?: (data: Data) => ReactNode
}

/** Loading, could not be loaded, nothing there, and the data: four different pictures. What was read once stays. */
export function QueryView<Data>(props: QueryViewProps<Data>) {
  const { query, loading, empty, isEmpty = hasNothing, alone, children } = props
  const { data, refetch } = query
  const isError = query.isError || isUnread(query)
  const isNothing = data === undefined || !children || isEmpty(data)
  // After an empty answer a failure shows, too: by now there may be rows.
  if (isNothing && isError)
    return (
      <LoadFailed
        text={failureText(props, query.error)}
        alone={alone}
        // Read only here: a component that reads `isFetching` renders again with every poll.
        retrying={query.isFetching}
        onRetry={() => void refetch()}
      />
    )
  if (data === undefined) return loading ?? <Loading />
  if (children && !(isNothing && empty !== undefined)) return children(data)
  return typeof empty === 'string' ? <Empty text={empty} /> : empty
}

/** Beside figures that read "--": the way to try again, for as long as some of them have no answer. */
export function RetryUnread({ queries, text }: { queries: readonly Reading<unknown>[]; text?: string }) {
  const unread = queries.filter(isUnread)
  if (unread.length === 0) return null
  const retry = () => unread.forEach((query) => void query.refetch())
  const reason = unread.map(({ error }) => closedReason(error)).find((one) => one !== undefined)
  return (
    <LoadFailed
      text={reason ?? text}
      retrying={unread.some(({ isFetching }) => isFetching)}
      onRetry={retry}
    />
  )
}

const hasNothing = (data: unknown): boolean => data === null || (Array.isArray(data) && data.length === 0)
