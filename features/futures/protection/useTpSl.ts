import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { mayHaveBeenDone } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { amountReason } from '#/core/inputs/amountReason'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { readPositions } from '#/features/futures/futuresQueries'
import { pairOf } from '#/features/futures/positions/positionFigures'
import { positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import { coveredVolume, levelsOf, levelToSend, standingLevels, type Levels } from './levels'

interface Save {
  typed: Partial<Levels>
  /** The typed levels as they are sent. */
  changes: Partial<Levels>
}

/** Edits the levels of one position. The sheet mounts this anew each time it opens. */
export function useTpSl(position: FuturesPosition, onSaved: () => void) {
  const { t } = useTranslation()
  const { busy, problem, run, refuse, sending } = useAction({
    name: `tp-sl ${positionKey(position)}`,
    safeToRepeat: true,
    typed: [],
    send: ({ changes }: Save) => doSaveTpSl(position, changes, t),
    refresh: moneyMoved,
    // Until the position has been read, a sheet opened again would send its old levels back with the next change.
    busyUntilRead: readPositions,
    failureText: t('markets.futures.toasts.networkError'),
    title: () => ofSubject(t('markets.futures.tpSl'), pairOf(position), t),
    clearForm: onSaved,
  })
  // Closed while it saves and opened again, the sheet shows what is being saved, not what was before.
  const [typed, setTyped] = useState<Partial<Levels>>(() => sending()?.typed ?? {})

  function save() {
    const changes: Partial<Levels> = {}
    for (const kind of ['tp', 'sl'] as const) {
      const text = typed[kind]
      if (text === undefined) continue
      const level = levelToSend(text)
      if (level === undefined)
        return refuse(amountReason(text, t('markets.margin.toasts.enterValidPrice'), t))
      changes[kind] = level
    }
    return run({ typed, changes })
  }

  return {
    levels: { ...standingLevels(position), ...typed },
    // What is typed goes to all orders.
    covered: (kind: keyof Levels) => (typed[kind] === undefined ? coveredVolume(position, kind) : undefined),
    type: (kind: keyof Levels, text: string) => setTyped((before) => ({ ...before, [kind]: text })),
    busy,
    problem,
    save,
  }
}

async function doSaveTpSl(position: FuturesPosition, changes: Partial<Levels>, t: TFunction) {
  const { id, orderIds } = position
  const tickets = orderIds.length > 0 ? orderIds : [Number(id)]
  const results = await Promise.allSettled(
    tickets.map((ticket) =>
      apiPost('/tx/futures/reset-tpsl', { orderId: `${ticket}`, ...levelsOf(ticket, position, changes) }),
    ),
  )
  const failures = results.flatMap((result) =>
    result.status === 'rejected' ? [result.reason as unknown] : [],
  )
  // A lost answer is told before any refusal: the user must know that a stop may be set or not.
  const lost = failures.find(mayHaveBeenDone)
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
