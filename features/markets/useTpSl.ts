/*
 * The take-profit and stop-loss of one position are edited as a draft, then sent to the exchange
 * once for each order behind the position. Saving checks both levels, sends all requests together,
 * has the position queries read again, and ends either in `onSaved` or in an error text for the
 * sheet.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { apiPost } from '#/core/api/client'
import { useTranslation } from '#/core/texts/i18n'
import { useTask } from '#/core/ui/useTask'
import type { FuturesPosition } from '#/features/futures/positions'
import { chartPositionsQuery } from './detailQueries'
import { currentLevels, levelToSend } from './detailRules'

/** Edits the levels of one position; the sheet makes a new one for each opening. */
export function useTpSl(position: FuturesPosition, onSaved: () => void) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  // Read from the position on the first render only, so a later refresh of the position doesn't
  // overwrite what is being typed.
  const [levels, setLevels] = useState(() => currentLevels(position))
  const { busy: saving, run } = useTask()
  const [error, setError] = useState('')
  const shown = useRef(false)
  useEffect(() => {
    shown.current = true
    return () => void (shown.current = false)
  }, [])

  async function save() {
    // `undefined` marks a level that can't be sent. Both are checked before any request, so a bad
    // stop-loss can't leave the take-profit changed alone.
    const [tp, sl] = [levelToSend(levels.takeProfit), levelToSend(levels.stopLoss)]
    if (tp === undefined || sl === undefined) return setError(t('markets.margin.toasts.enterValidPrice'))
    setError('')
    // A position without a list of orders is sent under its own id.
    const ids = position.orderIds.length > 0 ? position.orderIds : [Number(position.id)]
    // `allSettled` waits for every order, so one refusal doesn't hide how the others ended.
    const results = await Promise.allSettled(
      ids.map((id) => apiPost('/tx/futures/reset-tpsl', { orderId: `${id}`, tp, sl })),
    )
    // Done after failures too, since some of the orders may have changed.
    for (const queryKey of [chartPositionsQuery.queryKey, ['futures-positions']])
      void cache.invalidateQueries({ queryKey })
    const failures = results.filter((result) => result.status === 'rejected')
    const reason: unknown = failures.at(-1)?.reason
    // Closed meanwhile, the sheet may be open for another position: that one stays.
    if (failures.length === 0) return shown.current ? onSaved() : undefined
    // With three orders and one refusal the text gets ok 2, total 3 and failed 1. Of several
    // errors, the last in order of the ids is shown.
    return setError(
      t('markets.futures.toasts.tpSlPartial', {
        ok: ids.length - failures.length,
        total: ids.length,
        failed: failures.length,
        error: reason instanceof Error ? reason.message : t('markets.futures.toasts.networkError'),
      }),
    )
  }

  return {
    levels,
    type: (changes: Partial<typeof levels>) => setLevels((before) => ({ ...before, ...changes })),
    saving,
    error,
    save: () => void run(save),
  }
}
