import { exactNumber, readText, type ServerRecord } from '#/core/format/lenient'
import { readLocalTime } from '#/core/format/time'

/** One line of the account's activity log. What the exchange left out is an empty text. */
export interface ActivityEntry {
  key: string
  action: string
  /** Undefined when it can't be read; then its words stand as they came. */
  time: Date | undefined
  timeText: string
  device: string
  ip: string
  location: string
}

export function readActivity(row: ServerRecord, index: number): ActivityEntry {
  const timeText = readText(row.time)
  return {
    key: readText(row.id) || String(index),
    action: readText(row.action),
    time: timeText === '' ? undefined : readLocalTime(exactNumber(row.time) ?? timeText),
    timeText,
    device: readText(row.device) || readText(row.browser),
    ip: readText(row.ip),
    location: readText(row.location),
  }
}
