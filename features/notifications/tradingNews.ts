import { asRecord, readText } from '#/core/answers/readAnswer'

/** Whether a notification tells that orders were filled or have ended. */
export function isMobileTradingOrExpiryNotification(notification: unknown): boolean {
  const record = asRecord(notification)
  const reason = asRecord(record.metadata).reasonCode ?? record.reasonCode
  return plainWord(record.type) === 'trading' || plainWord(reason).startsWith('order.expired.')
}
const plainWord = (value: unknown) => readText(value).trim().toLowerCase()

/** Returns the ids of unread trading notifications that aren't in `seen` yet, and adds them to it. */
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
