import { queryOptions } from '@tanstack/react-query'
import { asRecord, needList, type ServerRecord } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'

/** What several account screens read: a change on one shows on the others. */

export const payPasswordSetQuery = queryOptions({
  queryKey: ['account', 'has-set-pay-password'],
  queryFn: async () => (await apiGet('/uc/has-set-pay-password')) === 'hasSetPayPwd',
})

/** As the exchange sends it: any field may be missing. */
export type TelegramLinkStatus = ServerRecord
export const telegramStatusQuery = queryOptions({
  queryKey: ['account', 'telegram-link-status'],
  queryFn: async (): Promise<TelegramLinkStatus> => asRecord(await apiGet('/uc/telegram/link-status')),
})

/** The sign-in providers that the app knows, in the order of their rows. */
export const CONNECTED_PROVIDERS = [
  { key: 'google', label: 'Google' },
  { key: 'apple', label: 'Apple' },
  { key: 'metamask', label: 'MetaMask' },
  { key: 'telegram', label: 'Telegram' },
] as const
export type ConnectedProvider = (typeof CONNECTED_PROVIDERS)[number]

export const linkedAccountsQuery = queryOptions({
  queryKey: ['account', 'social-linked-accounts'],
  queryFn: async () => asRecord(await apiGet('/uc/social/linked-accounts')),
})
export const countLinked = (accounts: ServerRecord): number =>
  CONNECTED_PROVIDERS.filter(({ key }) => Boolean(asRecord(accounts[key]).linked)).length

export const sessionsQuery = queryOptions({
  queryKey: ['account', 'sessions'],
  queryFn: async () => needList(await apiGet('/uc/account/sessions')),
})
