import { queryOptions, type QueryKey } from '@tanstack/react-query'
import { needList, needRecord, type ServerRecord } from '#/core/answers/readAnswer'

/** What the app has to know of a query that shows what the user holds or has done. A type, since `Register` wants one. */
type AccountMeta<Data> = {
  /**
   * Every movement of money makes it old: see `moneyMoved`. A `'balance'` is read again also while no screen in sight shows
   * it, so that tabs don't come back with their old sums.
   */
  money?: true | 'balance'
  /**
   * For a list that is polled: returns what changes in it only when money has moved, such as how much of each order is
   * filled. Then the balances are read again, too, instead of waiting for their own turn.
   */
  follows?: (data: Data) => string
  /**
   * Milliseconds after which a figure that could not be read again is not known any more: it isn't shown, and nothing is
   * worked out from it. When left out: some missed polls, and no limit without `refetchInterval`.
   */
  maxAge?: number
}
declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: AccountMeta<never>
  }
}

type AccountQuery<Read, Data, Key extends QueryKey> = AccountMeta<Data> & {
  /** Begins with its area: `['p2p', 'ads', { side, coin }]`. */
  queryKey: Key
  ask: () => Promise<unknown>
  /** Makes a row of the list, or the record, into what the screens use. */
  read: (answer: ServerRecord) => Read
  /** Milliseconds between polls. */
  refetchInterval?: number
  staleTime?: number
}

/**
 * `accountList` and `accountRecord` are for what belongs to an account: an answer that is no list, or no record, is a
 * failed one, never "nothing there". A successful one without anything in it comes for whoever has never used the
 * service. Read them with `useAccountQuery`.
 *
 * Use plain `queryOptions` for lists that come in pages, for what is put together from several answers, for bare figures,
 * and for what no payment changes, such as API keys.
 */
export const accountList = <Row, const Key extends QueryKey>(query: AccountQuery<Row, Row[], Key>) =>
  own(query, (answer) => needList(answer).map((row) => query.read(row)))

export const accountRecord = <Data, const Key extends QueryKey>(query: AccountQuery<Data, Data, Key>) =>
  own(query, (answer) => query.read(needRecord(answer ?? {})))

const SHORTEST_AGE = 60_000
const MISSED_POLLS = 4

/** How old a figure that is polled may get before it counts as unknown. */
export const ageOfPolled = (refetchInterval: number): number =>
  Math.max(SHORTEST_AGE, MISSED_POLLS * refetchInterval)

function own<Read, Data, const Key extends QueryKey>(
  { queryKey, ask, read: _read, refetchInterval, staleTime, ...meta }: AccountQuery<Read, Data, Key>,
  read: (answer: unknown) => Data,
) {
  return queryOptions({
    queryKey,
    queryFn: async () => read(await ask()),
    ...(refetchInterval !== undefined && { refetchInterval }),
    ...(staleTime !== undefined && { staleTime }),
    meta: { money: true, ...meta },
  })
}
