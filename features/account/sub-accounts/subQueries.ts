import { queryOptions } from '@tanstack/react-query'
import { needList, readNumber, readText } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { readBalances, walletQuery } from '#/core/balances/wallets'
import { useSession } from '#/core/session/session'
import { readToken } from '#/features/sign-in/signInRules'
import { readSubAccount, readSubNames } from './subRules'

/** The query keys of a master and its sub-accounts begin with this. */
export const familyKey = ['account', 'sub-accounts']

export const subAccountsQuery = accountList({
  queryKey: [...familyKey, 'list'],
  ask: () => apiPost('/uc/sub/list'),
  read: readSubAccount,
})

/** What the master account can move to its sub-accounts, by coin in capitals. */
export const masterCoinsQuery = queryOptions({
  ...walletQuery('spot'),
  select: (rows) => new Map(readBalances(rows).map(({ coin, available }) => [coin.toUpperCase(), available])),
})

export const subNamesQuery = queryOptions({
  queryKey: [...familyKey, 'names'],
  queryFn: async () => readSubNames(await apiPost('/uc/sub/audit', { pageSize: 50 })),
})

export interface SubApiKey {
  id: string
  /** Enough to recognise the key. */
  shown: string
  label: string
  isRevoked: boolean
}
export const subKeysQuery = (subId: string) =>
  queryOptions({
    queryKey: [...familyKey, 'keys', subId],
    queryFn: async () =>
      needList(await apiPost('/uc/sub/api-keys', { subId })).map((row): SubApiKey => {
        const id = readText(row.id)
        return {
          id,
          shown: readText(row.apiKeyMasked) || `#${id}`,
          label: readText(row.label),
          isRevoked: readNumber(row.enabled ?? 1) === 0,
        }
      }),
  })

/** Switches the whole app to the account whose session token the answer holds. */
export function turnTo(answer: unknown): void {
  const token = readToken(answer)
  const { leaving, establish } = useSession.getState()
  // A user who has logged out meanwhile must not be signed in again.
  if (token && !leaving) void establish(token)
}
