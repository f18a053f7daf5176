import { queryOptions } from '@tanstack/react-query'
import { asRecord, firstPresent, needRecord, readText } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { sha256 } from '#/core/platform/random'
import { accountIdOf, checkLeaf, mapSnapshot, type LeafCheck } from './reserveRules'

const LATEST = '/uc/public/proof-of-reserves/latest'

export const snapshotQuery = queryOptions({
  queryKey: ['reserves', 'snapshot'],
  queryFn: async () => mapSnapshot(await apiGet(LATEST, { skipAuth: true })),
})

export const reservesEnabledQuery = queryOptions({
  queryKey: ['reserves', 'enabled'],
  queryFn: async () => Boolean(await apiGet('/uc/por/enabled', { skipAuth: true })),
})

/** Null when the account's id can't be found out, which is part of its leaf. */
export const leafCheckQuery = queryOptions({
  queryKey: ['reserves', 'own-leaf'],
  queryFn: async (): Promise<LeafCheck | null> => {
    const [answer, latest] = await Promise.all([
      apiGet('/uc/por/my-leaf'),
      apiGet(LATEST, { skipAuth: true }),
    ])
    const leaf = needRecord(answer)
    const accountId = accountIdOf(leaf) || (await readAccountId())
    if (accountId === '') return null
    return checkLeaf(leaf, accountId, asRecord(latest).merkleRoot, sha256)
  },
  // Whoever opens the page again wants a new check: an earlier "Verified" must not stand in for a check that fails.
  staleTime: 0,
  gcTime: 0,
})

const readAccountId = async () => {
  const user = asRecord(await apiGet('/uc/user-info').catch(() => undefined))
  return readText(firstPresent(user, 'id', 'uid', 'memberId'))
}
