import { queryOptions, type QueryKey } from '@tanstack/react-query'
import { needList, needRecord, type ServerRecord } from '#/core/answers/readAnswer'

interface AccountQuery<Read, Data, Key extends QueryKey> {
  /** Begins with its area: `['p2p', 'ads', { side, coin }]`. */
  queryKey: Key
  ask: () => Promise<unknown>
  /** Makes a row of the list, or the record, into what the screens use. */
  read: (answer: ServerRecord) => Read
  /** Milliseconds between polls. */
  refetchInterval?: number
  staleTime?: number
  /**
   * Milliseconds after which a figure that could not be read again is not known any more: it isn't shown, and nothing is
   * worked out from it. When left out: some missed polls, and no limit without `refetchInterval`.
   */
  maxAge?: number
  /** See `moneyMoved`. */
  money?: true | 'balance'
  /** See `moneyMoved`. */
  follows?: (data: Data) => string
}

/**
 * `accountList` and `accountRecord` are for what belongs to an account: an answer that is no list, or no record, is a
 * failed one, never "nothing there". A successful one without anything in it comes for whoever has never used the
 * service. Read them with `useAccountQuery`.
 *
 * Written out with `queryOptions` are lists that come in pages, what is put together from several answers, bare figures,
 * and what no money moves, such as API keys.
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
  { queryKey, ask, refetchInterval, staleTime, maxAge, money = true, follows }: AccountQuery<Read, Data, Key>,
  read: (answer: unknown) => Data,
) {
  return queryOptions({
    queryKey,
    queryFn: async () => read(await ask()),
    ...(refetchInterval !== undefined && { refetchInterval }),
    ...(staleTime !== undefined && { staleTime }),
    meta: { money, ...(maxAge !== undefined && { maxAge }), ...(follows && { follows }) },
  })
}
