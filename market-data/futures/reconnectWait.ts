// Each phone waits a random share of these times: otherwise all would reconnect at the same moment.
export const STREAM_RECONNECT_FRAME_MAX_DELAY_MS = 60_000
const BACK_OFF_BASE_MS = 1_000
const BACK_OFF_CAP_MS = 30_000

/** The wait after a connection broke off. `attempt` counts from 0; `random` is from 0 to 1. */
export const waitAfterLoss = (attempt: number, random: number): number =>
  shareOf(Math.min(BACK_OFF_BASE_MS * 2 ** attempt, BACK_OFF_CAP_MS), random)

/** The wait after the server asked for a new connection. `delayMs` is what it proposed, if anything. */
export function waitAsAsked(delayMs: unknown, random: number): number {
  const asked = typeof delayMs === 'string' || typeof delayMs === 'number' ? Number(delayMs) : NaN
  if (!(asked > 0 && asked < Infinity)) return shareOf(BACK_OFF_BASE_MS, random)
  return shareOf(Math.min(Math.floor(asked), STREAM_RECONNECT_FRAME_MAX_DELAY_MS), random)
}

const shareOf = (milliseconds: number, random: number) =>
  Math.floor(milliseconds * (Number.isFinite(random) ? Math.min(Math.max(random, 0), 1) : 0))
