import { readText, type ServerRecord } from '#/core/answers/readAnswer'

/** The kinds of device by which the activity log can be filtered. */
export type DeviceKind = 'mobile' | 'desktop' | 'other'

/** One line of the account's activity log. What the exchange left out is an empty text. */
export interface ActivityLogEntry {
  key: string
  action: string
  /** As the exchange sent it; `fmtMoment` reads it. */
  time: unknown
  device: string
  kind: DeviceKind
  ip: string
  location: string
}

export const readActivity = (row: ServerRecord, index: number): ActivityLogEntry => ({
  key: readText(row.id) || `row ${index}`,
  action: readText(row.action),
  time: row.time,
  device: readText(row.device) || readText(row.browser),
  kind: activityDeviceKind(row),
  ip: readText(row.ip),
  location: readText(row.location),
})

const MOBILE = ['mobile', 'tablet', 'android', 'ios']
const DESKTOP = ['desktop', 'macos', 'linux', 'chromeos']

/** Judges by the system, which the exchange names first: "Windows 10 · Chrome". */
export function activityDeviceKind({ device }: { device?: unknown }): DeviceKind {
  const system = (readText(device).split('·')[0] ?? '').trim().toLowerCase()
  if (MOBILE.includes(system)) return 'mobile'
  return DESKTOP.includes(system) || system.startsWith('windows') ? 'desktop' : 'other'
}
