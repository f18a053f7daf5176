import type { QueryClient } from '@tanstack/react-query'
import { asRecord, readText } from '#/core/answers/readAnswer'

/** What a fill, or an order's end, changes elsewhere in the app. */
export const MOBILE_TRADING_REFRESH_KEYS = [
  ['spot-balance'],
  ['balance'],
  ['wallets'],
  ['orders'],
  ['futures-positions'],
]

export function invalidateMobileTradingCaches(cache: QueryClient): void {
  for (const queryKey of MOBILE_TRADING_REFRESH_KEYS) void cache.invalidateQueries({ queryKey })
}

export function isMobileTradingOrExpiryNotification(notification: unknown): boolean {
  const record = asRecord(notification)
  const reason = asRecord(record.metadata).reasonCode ?? record.reasonCode
  return plainWord(record.type) === 'trading' || plainWord(reason).startsWith('order.expired.')
}
const plainWord = (value: unknown) => readText(value).trim().toLowerCase()

/** The trading notifications not handled yet. They count as handled from here on: `seen` lives as long as its screen. */
export function takeUnseenTradingIds(
  notifications: readonly unknown[] | undefined,
  seen: Set<string>,
): string[] {
  const fresh: string[] = []
  for (const notification of notifications ?? []) {
    const { id, isRead } = asRecord(notification)
    const name = readText(id)
    if (isRead === true || !name || seen.has(name) || !isMobileTradingOrExpiryNotification(notification))
      continue
    seen.add(name)
    fresh.push(name)
  }
  return fresh
}
