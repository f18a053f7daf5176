import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { outcomeUnknown } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { amountReason } from '#/core/inputs/amountReason'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import { currentLevels, levelToSend, type Levels } from './levels'

interface Save {
  typed: Levels
  tp: string
  sl: string
}

/** Edits the levels of one position. The sheet mounts this anew each time it opens. */
export function useTpSl(position: FuturesPosition, onSaved: () => void) {
  const { t } = useTranslation()
  const { busy, problem, run, refuse, sending } = useAction({
    name: `tp-sl ${positionKey(position)}`,
    safeToRepeat: true,
    typed: [],
    send: ({ tp, sl }: Save) => doSaveTpSl(position, tp, sl, t),
    refresh: moneyMoved,
    failureText: t('markets.futures.toasts.networkError'),
    title: () => ofSubject(t('markets.futures.tpSl'), position.pairSymbol ?? position.symbol, t),
    clearForm: onSaved,
  })
  // Closed while it saves and opened again, the sheet shows what is being saved, not what was before.
  const [levels, setLevels] = useState(() => sending()?.typed ?? currentLevels(position))

  function save() {
    const tp = levelToSend(levels.takeProfit)
    const sl = levelToSend(levels.stopLoss)
    if (tp !== undefined && sl !== undefined) return run({ typed: levels, tp, sl })
    const wrong = tp === undefined ? levels.takeProfit : levels.stopLoss
    return refuse(amountReason(wrong, t('markets.margin.toasts.enterValidPrice'), t))
  }

  return {
    levels,
    type: (changes: Partial<Levels>) => setLevels((before) => ({ ...before, ...changes })),
    busy,
    problem,
    save,
  }
}

/** Every ticket of the position gets the same levels. */
async function doSaveTpSl({ id, orderIds }: FuturesPosition, tp: string, sl: string, t: TFunction) {
  const tickets = orderIds.length > 0 ? orderIds : [Number(id)]
  const results = await Promise.allSettled(
    tickets.map((ticket) => apiPost('/tx/futures/reset-tpsl', { orderId: `${ticket}`, tp, sl })),
  )
  const failures = results.flatMap((result) =>
    result.status === 'rejected' ? [result.reason as unknown] : [],
  )
  // A lost answer is told before any refusal: the user must know that a stop may be set or not.
  const lost = failures.find(outcomeUnknown)
  if (lost) throw lost
  if (failures.length === 0) return
  const reason = failures.at(-1)
  throw new Error(
    t('markets.futures.toasts.tpSlPartial', {
      ok: tickets.length - failures.length,
      total: tickets.length,
      failed: failures.length,
      error: reason instanceof Error ? reason.message : t('markets.futures.toasts.networkError'),
    }),
  )
}
