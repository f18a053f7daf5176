import { queryOptions } from '@tanstack/react-query'
import { asRecord, needList, readText } from '#/core/answers/readAnswer'
import { ApiError, apiPost } from '#/core/api/client'

export interface ApiKeyRecord {
  id: string
  label: string
  /** The public half of the key. */
  apiKey: string
  /** Separated by commas, like `ipWhitelist`. */
  permissions: string
  /** The addresses from which the key works; empty for any. */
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

/** Whether the exchange answered that it offers no keys, to this account or at the moment; false for a lost answer. */
export const keysUnavailable = (failure: unknown): boolean =>
  failure instanceof ApiError && ([404, 500].includes(failure.code) || (failure.status ?? 0) >= 500)

/** The exchange sends the secret this once only. It belongs in no cache. */
export interface CreatedApiKey {
  apiKey: string
  apiSecret: string
}

export interface KeyFields {
  /** Undefined for a new key. */
  id?: string
  label: string
  permissions: string
  ipWhitelist: string
  totpCode?: string
}

/** Returns undefined for a key that was only changed. */
export async function saveApiKey(fields: KeyFields): Promise<CreatedApiKey | undefined> {
  const isNew = fields.id === undefined
  const answer = await apiPost(`/uc/api-keys/${isNew ? 'create' : 'update'}`, fields)
  if (!isNew || !answer) return undefined
  const { apiKey, apiSecret } = asRecord(answer)
  return { apiKey: readText(apiKey), apiSecret: readText(apiSecret) }
}
