import { queryOptions } from '@tanstack/react-query'
import { asRecord, needList, readText } from '#/core/answers/readAnswer'
import { ApiError, apiPost } from '#/core/api/client'

export interface ApiKeyRecord {
  id: string
  label: string
  /** The half that is no secret. */
  apiKey: string
  /** With commas between them, like the addresses. */
  permissions: string
  /** Empty: from anywhere. */
  ipWhitelist: string
  enabled: boolean
  createdAt: unknown
}

export const apiKeysQuery = queryOptions({
  queryKey: ['account', 'api-keys'],
  queryFn: async () =>
    needList(await apiPost('/uc/api-keys/list')).map((row): ApiKeyRecord => ({
      id: readText(row.id),
      label: readText(row.label),
      apiKey: readText(row.apiKey),
      permissions: readText(row.permissions),
      ipWhitelist: readText(row.ipWhitelist),
      enabled: Boolean(row.enabled),
      createdAt: row.createdAt,
    })),
})

/** Not a bad line: this account has no keys to offer, or the exchange takes none at the moment. */
export const keysUnavailable = (failure: unknown): boolean =>
  failure instanceof ApiError && ([404, 500].includes(failure.code) || (failure.status ?? 0) >= 500)

/** The only time that the exchange tells the secret. It belongs into no cache. */
export interface CreatedApiKey {
  apiKey: string
  apiSecret: string
}

export interface KeyFields {
  /** Of the key that is changed; a new one has none. */
  id?: string
  label: string
  permissions: string
  ipWhitelist: string
  totpCode?: string
}

/** Nothing comes back for a key that was only changed. */
export async function saveApiKey(fields: KeyFields): Promise<CreatedApiKey | undefined> {
  const isNew = fields.id === undefined
  const answer = await apiPost(`/uc/api-keys/${isNew ? 'create' : 'update'}`, fields)
  if (!isNew || !answer) return undefined
  const { apiKey, apiSecret } = asRecord(answer)
  return { apiKey: readText(apiKey), apiSecret: readText(apiSecret) }
}
