/*
 * Turns one row from the server into the notification record that the routing and the wording work
 * with. Fields that may come under two names, such as `message` and `content`, are settled here,
 * so later code needs to know just one.
 */
import { asRecord, firstPresent, isRecord, readText, type ServerRecord } from '#/core/answers/readAnswer'

export interface NotificationItem {
  id: string
  type: string
  title: string
  message: string
  /** A code for what happened, such as order.expired.stop_not_fillable */
  reasonCode?: string | undefined
  symbol?: string | undefined
  /** A link that the server chose; a path inside the app begins with "/". */
  action?: string | undefined
  metadata?: ServerRecord | undefined
  isRead: boolean
  createdAt: string
}

export function mapNotification(row: ServerRecord): NotificationItem {
  const { metadata, action } = row
  const extra = asRecord(metadata)
  // Metadata goes before the row: with a code in both, that of the metadata counts. Null in one
  // falls through to the other; null in both gives undefined.
  const text = (name: string) => {
    const value = extra[name] ?? row[name]
    return value === undefined || value === null ? undefined : readText(value)
  }
  return {
    id: readText(row.id),
    type: readText(row.type ?? 'system'),
    title: readText(row.title),
    message: readText(firstPresent(row, 'message', 'content')),
    reasonCode: text('reasonCode'),
    symbol: text('symbol'),
    action: typeof action === 'string' ? action : undefined,
    metadata: isRecord(metadata) ? metadata : undefined,
    isRead: Boolean(firstPresent(row, 'read', 'isRead')),
    createdAt: readText(firstPresent(row, 'createdAt', 'createTime')),
  }
}
