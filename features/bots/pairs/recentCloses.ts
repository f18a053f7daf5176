import { asRecord } from '#/core/answers/readAnswer'
import { apiFetch } from '#/core/api/client'
import { baseCoinOf, isInDollars } from './pairRules'

/** The last prices of a pair's coin, oldest first; none when the exchange has none. Needs no session. */
export async function recentCloses(symbol: string): Promise<unknown[]> {
  // Sparklines are in dollars, and say nothing about ETH/BTC.
  if (!isInDollars(symbol)) return []
  const { data } = await apiFetch('/market/data/quotations/sparklines', { skipAuth: true })
  const closes = asRecord(data)[baseCoinOf(symbol)]
  return Array.isArray(closes) ? (closes as unknown[]) : []
}
