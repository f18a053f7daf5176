import { readText } from '#/core/answers/readAnswer'
import type { TelegramLinkStatus } from '#/features/account/accountQueries'

/** The notifications that the bot can send, in the order of their switches. */
export const TELEGRAM_NOTIFY = [
  { key: 'priceAlerts', field: 'notifyPriceAlerts' },
  { key: 'orderFills', field: 'notifyOrderFills' },
  { key: 'deposits', field: 'notifyDeposits' },
  { key: 'copyTrades', field: 'notifyCopyTrades' },
] as const
export type TelegramNotice = (typeof TELEGRAM_NOTIFY)[number]['key']

const fieldOf = (key: TelegramNotice) => TELEGRAM_NOTIFY.find((notice) => notice.key === key)!.field

export type NotifyFlags = Record<TelegramNotice, boolean | undefined>

/** Undefined when no account is linked, or the exchange offers no choice of notifications. */
export function readNotifyFlags(status: TelegramLinkStatus | undefined): NotifyFlags | undefined {
  if (status?.linked !== true || TELEGRAM_NOTIFY.every(({ field }) => status[field] === undefined))
    return undefined
  const flags = TELEGRAM_NOTIFY.map(({ key, field }) => [key, flagOf(status[field])])
  return Object.fromEntries(flags) as NotifyFlags
}
const flagOf = (value: unknown) =>
  value === true || value === 1 ? true : value === false || value === 0 ? false : undefined

export const withNotify = (
  status: TelegramLinkStatus,
  key: TelegramNotice,
  on: boolean,
): TelegramLinkStatus => ({ ...status, [fieldOf(key)]: on })

export const notifyParams = (key: TelegramNotice, on: boolean): Record<string, string> => ({
  [key]: String(on),
})

/** The name of the linked Telegram account; empty when unknown. */
export function telegramHandle({ telegramUsername, telegramFirstName }: TelegramLinkStatus): string {
  const name = readText(telegramUsername)
  return name ? `@${name}` : readText(telegramFirstName)
}
