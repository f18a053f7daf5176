import { API_BASE, APP_KEY, APP_USER_AGENT } from '#/core/api/config'
import { getToken } from '#/core/api/token'
import { saveToCache } from '#/core/platform/cacheFolder'
import { shareFile } from '#/core/platform/openFile'
import { endOf, type HistoryFilters } from './historyFilters'
import { queryOf } from './historyQueries'

const CSV = { type: 'text/csv', uniformType: 'public.comma-separated-values-text' }

/**
 * Has the exchange write a statement and hands it to another app. False when this phone has no way to share it: then it
 * is only kept. Throws when the exchange sends none.
 */
export async function exportCsv(
  filters: Pick<HistoryFilters, 'dateFrom' | 'dateTo' | 'coin'>,
  title: string,
): Promise<boolean> {
  const token = getToken()
  if (!token) throw new Error('Signed out')
  const { dateFrom, coin } = filters
  const wanted = queryOf({ dateFrom, dateTo: endOf(filters), coin })
  // The answer is the file itself, without an envelope. There is no timeout, since a long statement takes a while:
  // `modules/phone`, which gives one to all other reads, knows this address.
  const answer = await fetch(`${API_BASE}/uc/statement/export?${wanted}`, {
    headers: { Authorization: token, 'User-Agent': APP_USER_AGENT, 'X-App-Key': APP_KEY },
  })
  const text = await answer.text()
  if (!answer.ok || isRefusal(text)) throw new Error('No statement')
  // Another user may be signed in by now, and must not get it.
  if (getToken() !== token) return true
  const uri = await saveToCache('statement.csv', text, CSV.type)
  return shareFile({ uri, ...CSV }, title)
}

/** Refusals come as an envelope, or as a gateway's page, also with the status of a success. */
export const isRefusal = (body: string): boolean => /^\s*[{<]/.test(body)
