/*
 * Fetches the competition list and single leaderboards, passing each raw answer through the record
 * readers so that the cache holds typed records. Both keys begin with 'competitions', so
 * invalidating that prefix reaches them together.
 */
import { queryOptions } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { readCompetition, readLeaderboard } from './competitionRecords'

export const competitionsQuery = queryOptions({
  queryKey: ['competitions', 'list'],
  queryFn: async () => needList(await apiGet('/uc/competition/list')).map(readCompetition),
})

export const leaderboardQuery = (id: string) =>
  queryOptions({
    queryKey: ['competitions', 'leaderboard', id],
    queryFn: async () =>
      readLeaderboard(await apiGet(`/uc/competition/leaderboard?competitionId=${encodeURIComponent(id)}`)),
  })
