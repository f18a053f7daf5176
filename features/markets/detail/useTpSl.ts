import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { apiPost } from '#/core/api/client'
import { useOverlayState } from '#/core/overlays/Overlay'
import { notifyError } from '#/core/overlays/toast'
import { useTranslation } from '#/core/texts/i18n'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import { chartPositionsQuery } from './detailQueries'
import { currentLevels, levelToSend } from './detailRules'

interface Save {
  levels: ReturnType<typeof currentLevels>
  /** What went wrong, or nothing. */
  outcome: Promise<string>
}

/** By position. They go on when their sheet closes, and a sheet that opens again waits for them. */
const running = new Map<string, Save>()
/** The positions whose sheet is open. */
const open = new Set<string>()

/** Edits the levels of one position; the sheet makes a new one for each opening. */
export function useTpSl(position: FuturesPosition, onSaved: () => void) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const { id } = position
  // It is still drawn while it fades away.
  const { visible } = useOverlayState()
  const [levels, setLevels] = useState(() => running.get(id)?.levels ?? currentLevels(position))
  const [saving, setSaving] = useState(() => running.has(id))
  const [error, setError] = useState('')
  const shown = useRef(false)

  const follow = (save: Save) =>
    void save.outcome.then((problem) => {
      // Closed meanwhile, the sheet may be open for another position: that one stays.
      if (!shown.current) return
      setSaving(false)
      if (problem) setError(problem)
      else onSaved()
    })

  useEffect(() => {
    if (!visible) return undefined
    shown.current = true
    open.add(id)
    const save = running.get(id)
    if (save) follow(save)
    return () => {
      shown.current = false
      open.delete(id)
    }
    // eslint-disable-next-line react-hooks/exhaustive-deps -- what was running when the sheet opened
  }, [id, visible])

  async function send(tp: string, sl: string): Promise<string> {
    const ids = position.orderIds.length > 0 ? position.orderIds : [Number(id)]
    const results = await Promise.allSettled(
      ids.map((orderId) => apiPost('/tx/futures/reset-tpsl', { orderId: `${orderId}`, tp, sl })),
    )
    running.delete(id)
    for (const queryKey of [chartPositionsQuery.queryKey, ['futures-positions']])
      void cache.invalidateQueries({ queryKey })
    const failures = results.filter((result) => result.status === 'rejected')
    if (failures.length === 0) return ''
    const reason: unknown = failures.at(-1)?.reason
    const problem = t('markets.futures.toasts.tpSlPartial', {
      ok: ids.length - failures.length,
      total: ids.length,
      failed: failures.length,
      error: reason instanceof Error ? reason.message : t('markets.futures.toasts.networkError'),
    })
    // Nobody may believe in a stop that was refused.
    if (!open.has(id)) notifyError(problem)
    return problem
  }

  function save() {
    if (running.has(id)) return
    const [tp, sl] = [levelToSend(levels.takeProfit), levelToSend(levels.stopLoss)]
    if (tp === undefined || sl === undefined) return setError(t('markets.margin.toasts.enterValidPrice'))
    setError('')
    setSaving(true)
    const sent = { levels, outcome: send(tp, sl) }
    running.set(id, sent)
    follow(sent)
  }

  return {
    levels,
    type: (changes: Partial<typeof levels>) => setLevels((before) => ({ ...before, ...changes })),
    saving,
    error,
    save,
  }
}
