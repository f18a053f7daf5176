import { queryOptions, type QueryKey } from '@tanstack/react-query'
import { needList, needRecord, type ServerRecord } from '#/core/answers/readAnswer'

interface AccountQuery<Answer, Data, Key extends QueryKey> {
  /** Begins with its area: `['p2p', 'ads', { side, coin }]`. */
  queryKey: Key
  ask: () => Promise<unknown>
  read: (answer: Answer) => Data
  /** Milliseconds between polls. */
  refetchInterval?: number
  staleTime?: number
  /** A figure older than this is not shown any more, and nothing is worked out from it. */
  maxAge?: number
  /** See `moneyMoved`. */
  money?: true | 'balance'
}

const DEFAULT_MAX_AGE = 60_000

/**
 * What belongs to an account is read through these two: an answer that is no list, or no record, is a failed one, never
 * "nothing there". Read them with `useAccountQuery`.
 */
export const accountList = <Row, const Key extends QueryKey>(query: AccountQuery<ServerRecord, Row, Key>) =>
  own(query, (answer) => needList(answer).map((row) => query.read(row)))

export const accountRecord = <Data, const Key extends QueryKey>(
  query: AccountQuery<ServerRecord, Data, Key>,
) => own(query, (answer) => query.read(needRecord(answer)))

function own<Answer, Read, Data, const Key extends QueryKey>(
  {
    queryKey,
    ask,
    read: _read,
    maxAge = DEFAULT_MAX_AGE,
    money = true,
    ...rest
  }: AccountQuery<Answer, Read, Key>,
  readAll: (answer: unknown) => Data,
) {
  return queryOptions({
    ...rest,
    queryKey,
    queryFn: async () => readAll(await ask()),
    meta: { money, maxAge },
  })
}
