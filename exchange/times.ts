/** A Wednesday on which every market is open. Tests and journeys begin then, whatever the day is. */
export const USUAL_TIME = '2026-06-17T14:07:00Z'

/** A time in UTC, as many services write it, without saying so: "2026-01-05 14:30:00". */
export const utcTime = (at: number): string => new Date(at).toISOString().slice(0, 19).replace('T', ' ')

/** A time in this machine's zone, for services whose times mean the reader's own. */
export const localTime = (at: number): string => utcTime(at - new Date(at).getTimezoneOffset() * 60_000)
