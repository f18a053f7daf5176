import { exactNumber } from '#/core/answers/readAnswer'

/** Minutes that an ad may give people to pay in. */
export const PAYMENT_WINDOWS = [15, 30, 45, 60] as const

/** The shortest window that is long enough, or else the longest; `fallback` for what is no time. */
export function normalizePaymentWindow(value: unknown, fallback = 15): number {
  const minutes = exactNumber(value) ?? 0
  if (minutes <= 0) return fallback
  return PAYMENT_WINDOWS.find((window) => window >= minutes) ?? 60
}
